#pragma once
// Who can be recruited, and what prestige and experience the levels ask for. Callers reach all of it through ConfigData.
#include "core/config/Table.h"

namespace zav {

struct ConfigPartnerVO {  // a partner, and also the character that a role is built on
    uint32_t id;
    std::string name;
    uint32_t class_;  // named by getJobNameById; 1 to 5, also chooses the head's frame
    uint32_t gender;
    uint32_t commonattack, activeskill;  // skills
    uint32_t prestige;                   // level needed to recruit
    uint32_t coin;
    uint32_t recommend;
    uint32_t modelid;
    uint8_t partnertype;  // 0 = can be invited
    uint8_t needtask;
    std::string introduce;
    static ConfigPartnerVO read(const XmlRow& row);
    bool isWithinReach() const;  // of the hero's prestige level or of his next one
};

struct ConfigPartnerBattleVO {  // base values in battle
    uint32_t id;
    int32_t level, ninjitsu, magic, leixlaeg, hp, chakra;
    static ConfigPartnerBattleVO read(const XmlRow& row);
};

struct ConfigPrestigeVO {
    uint8_t prestige;
    uint32_t fame;  // points at which the level is reached
    static ConfigPrestigeVO read(const XmlRow& row) { return {.prestige = row["prestige"], .fame = row["fame"]}; }
};

struct ConfigExpVO {
    uint8_t level;
    int32_t exp;  // needed for the next level; -1 at the top
    static ConfigExpVO read(const XmlRow& row) { return {.level = row["level"], .exp = row["exp"]}; }
};

struct PartnerTables {
    static bool loadPartner();
    static bool loadPartnerBattle();
    static bool loadExpConfig();

    static const ConfigPartnerVO* GetPartnerTpl(uint32_t id) { return partners.find(id); }
    static const Table<ConfigPartnerVO>& partnerTemplates() { return partners; }
    static std::string getPartnerNameByID(uint32_t id, int kind);  // kind 1: of an NPC partner
    static int GetCanInvitePartnerNum();
    static std::vector<std::string> GetPartnerNameByPrestige(uint32_t prestige);
    static const ConfigPartnerBattleVO* GetPartnerBattleTpl(uint32_t id);

    static const ConfigPrestigeVO* GetPrestigeTpl(int level);
    static const ConfigPrestigeVO* GetPrestigeTplByFame(uint32_t fame);  // the hero's next level; null after the last
    static int GetPrestigeLvlByValue(uint32_t points);
    static const ConfigExpVO* GetExpTpl(int level);
    static std::string getJobNameById(uint8_t job);

    static inline uint8_t maxPartner = 9;  // the most that a player may have
    static void InitMaxPartnerNum(int most) { maxPartner = uint8_t(most); }

private:
    static inline Table<ConfigPartnerVO> partners;
    static inline Table<ConfigPartnerBattleVO> partnerBattles;
    static inline Table<ConfigPrestigeVO> prestiges;
    static inline Table<ConfigExpVO> exps;
    static inline Table<std::string> jobNames;
};

}  // namespace zav
