#pragma once
// A battle as the server computed it, round by round; the game only plays it back.
#include "Net/messages/Rewards.h"

#include <map>

namespace zav {

struct FightSide {  // one of the two opponents
    uint64_t id = 0;
    uint32_t initiative = 0;
    uint32_t pvpBuffId = 0;
    std::string name = {};
    uint32_t templateId = 0;  // of its leading figure
    uint32_t uniqueSkillId = 0;
};

struct FightMsg {
    uint8_t type = 0;
    uint32_t rebirthCopyId = 0;  // for type 9
    FightSide attacker = {}, defender = {};
};

struct Friends {       // one fighter
    uint8_t side = 0;  // 1 attacker, 0 defender
    uint32_t templateId = 0;
    uint16_t level = 0;
    uint64_t ownerId = 0;
    uint8_t kind = 0;  // 1 the owner's own role, 2 lent by another player
    uint8_t slot = 0;  // 1 to 9 the attacker's places, 10 to 18 the defender's
    uint32_t hitPoints = 0, maxHitPoints = 0, mana = 0;
};

struct FightAidFriend {  // whose fighter it is that helps
    uint64_t id = 0;
    uint32_t templateId = 0;
    uint32_t extra = 0;
    std::string name = {};
};

struct BufInfo {
    uint32_t buffId = 0;
    uint8_t action = 0;      // 1 add a lasting effect, 2 apply, 3 remove
    uint8_t critical = 0;    // after the round only: 1 marks a critical hit of its attacker
    uint16_t property1 = 0;  // 16 hit points, 17 mana, 18 shield
    uint32_t value1 = 0;
    uint16_t property2 = 0;
    uint32_t value2 = 0;
    uint8_t slot = 0;
};

struct AttackResult {  // what the attack did to one target
    uint8_t slot = 0;
    uint8_t code = 0;  // 1 critical, 2 dodge, 3 block, 4 counter-attack, 5 countered, 6 thorns, 7 shield absorbs
    uint32_t counterSkillId = 0;
    int32_t hitPointChange = 0;  // damage is negative
    int32_t manaChange = 0;
};

struct FightRound {
    std::vector<BufInfo> buffsBefore = {};
    uint8_t attackerSlot = 0;  // 0 = nobody attacks
    uint32_t skillId = 0;
    int32_t manaChange = 0;
    std::vector<AttackResult> results = {};
    std::vector<BufInfo> buffsAfter = {};
};

struct FightMsgVO {
    uint64_t reportId = 0;
    uint8_t result = 0;  // 1 = the attacker won, 0 = lost, 2 = a rebirth copy not passed
    std::vector<RewardVO> rewards = {};
    FightMsg header = {};
    std::map<uint64_t, FightAidFriend> attackerAids = {}, defenderAids = {};
    std::vector<Friends> fighters = {};  // attackers first
    std::vector<FightRound> rounds = {};

    static FightMsgVO read(PacketReader& in);
};

namespace Util {
// Reads a report over an earlier one: its aid fighters stay known, and a nameless defender keeps the name it had.
void parseFightMsgVO(PacketReader& in, FightMsgVO& report);
}  // namespace Util

}  // namespace zav
