#pragma once
// The table of the stronghold war: forts, stakes, buffs, the lengths of the phases, help texts, limits of the spoils.
#include "core/config/Table.h"

#include <array>

namespace zav {

enum class eStringHoldType : uint8_t { free = 1, bidding, prepare, fighting };  // the phases; while preparing, others bet
enum class eFBRewardKind : uint8_t { defenceWon, attackWon, defenceLost, attackLost };

struct FamilyBattle_Forts {
    uint8_t id;
    std::string name;
    uint8_t level;
    std::string describe, resource_describe;
    std::string icon1, icon2;  // the frames of its button, with "%d" for the id
    uint8_t require_family_level;
    uint32_t origin_price, add_price, add_price10;
    uint16_t resource_time;
    uint32_t resource_bag;
    uint32_t family_money;                        // what handing out its yield costs
    std::array<std::array<uint32_t, 3>, 4> bags;  // items, by eFBRewardKind and then by office
    float win_bag_num_parameter;
    uint8_t lose_bag_num, standard_num;
    static FamilyBattle_Forts read(const XmlRow& row);
};

struct FamilyBattle_Bets {
    uint8_t min_level, max_level;
    std::array<uint32_t, 3> prices;  // silver
    static FamilyBattle_Bets read(const XmlRow& row);
};

struct FamilyBattle_Buff {
    struct Effect {
        uint8_t attrid, rate;
    };
    std::string name;
    uint8_t buff_id;
    std::array<Effect, 7> effects;
    static FamilyBattle_Buff read(const XmlRow& row);
};

struct FamilyBattle_Time {  // seconds
    uint8_t id;             // 1: Monday to Wednesday; 2: the other days
    uint32_t bidding_use_time, prepare_use_time, attack_use_time, free_use_time;
    static FamilyBattle_Time read(const XmlRow& row);
};

struct FamilyBattle_QuestionMark {
    std::string des1_title, des1_story, des1, des2, des3, des4, des5, des6;
    static FamilyBattle_QuestionMark read(const XmlRow& row);
};

class FamilyBattleConfig {
public:
    bool LoadConfig(const std::string& file);

    // Null, with a log line, when there is no such row.
    const FamilyBattle_Forts* getFamilyBattleFortsConfig(uint8_t id) const;
    const FamilyBattle_Bets* getFamilyBattleBetsConfig(uint8_t level) const;
    const FamilyBattle_Buff* getFamilyBattleBuffConfig(uint8_t buffId) const;
    const FamilyBattle_QuestionMark* getQuestionmarkDes(uint8_t number) const;  // from 1

    uint32_t getFamilyBattleTimeConfig(uint8_t dayType, eStringHoldType phase) const;  // 0 when there is none
    std::string help(std::string FamilyBattle_QuestionMark::*text) const;              // of the first entry

    OrderedRows<FamilyBattle_QuestionMark> questionMarks;
    std::vector<std::string> nameList;
    uint8_t lootMinByPerson = 0, lootMaxByPerson = 0;

private:
    Table<FamilyBattle_Forts, uint8_t> forts_;
    OrderedRows<FamilyBattle_Bets> bets_;
    Table<FamilyBattle_Buff, uint8_t> buffs_;
    Table<FamilyBattle_Time, uint8_t> times_;
};

extern FamilyBattleConfig g_FamilyBattleConfig;

const FamilyBattle_Forts* fortOf(uint32_t holdId);  // the short way; by the id's low byte

}  // namespace zav
