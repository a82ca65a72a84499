#pragma once
// A battle as the server computed it, round by round; the game only plays it back.
#include "Net/messages/Rewards.h"

#include <map>

namespace zav {

// The game treats these fight types apart; the server says which mode has which.
enum FightType : uint8_t {
    kMonsterFight = 0,
    kArenaFight = 1,
    kBossFight = 3,  // 8 and 10 are read as this
    kRobberyFight = 4,
    kStagedFight = 5,   // against monsters, on a battle map
    kBlessedFight = 6,  // the same, and the hero wears an aura
    kStrongholdFight = 7,
    kRebirthFight = 9,
};
inline bool isBetweenPlayers(int type) { return type == kArenaFight || type == kRobberyFight || type == kStrongholdFight; }

enum FightResult : uint8_t { kAttackerLost, kAttackerWon, kRebirthNotPassed };
enum FighterKind : uint8_t { kPlainFighter, kOwnRole, kLentFighter };
enum BuffAction : uint8_t { kAddBuff = 1, kApplyBuff, kRemoveBuff };  // what is added lasts, what is applied acts once
enum BuffProperty : uint16_t { kBuffsHitPoints = 16, kBuffsMana, kBuffsShield };
enum HitCode : uint8_t { kPlainHit, kCriticalHit, kDodged, kBlocked, kCounters, kHitBack, kThorns, kAbsorbed };

inline constexpr int kSlotsASide = 9;

struct FightSide {  // one of the two opponents
    uint64_t id = 0;
    uint32_t initiative = 0;
    uint32_t pvpBuffId = 0;
    std::string name = {};
    uint32_t templateId = 0;  // of its leading figure
    uint32_t uniqueSkillId = 0;
};

struct FightMsg {
    uint8_t type = 0;  // a FightType
    uint32_t rebirthCopyId = 0;
    FightSide attacker = {}, defender = {};
};

struct Friends {       // one fighter
    uint8_t side = 0;  // 1 attacker, 0 defender
    uint32_t templateId = 0;
    uint16_t level = 0;
    uint64_t ownerId = 0;
    uint8_t kind = 0;  // a FighterKind
    uint8_t slot = 0;  // 1 to 9 the attacker's places, 10 to 18 the defender's
    uint32_t hitPoints = 0, maxHitPoints = 0, mana = 0;

    bool leads(const FightSide& party) const { return ownerId == party.id && templateId == party.templateId; }
};

struct FightAidFriend {  // whose fighter it is that helps
    uint64_t id = 0;
    uint32_t extra = 0;  // some servers put the template here
    uint32_t templateId = 0;
    std::string name = {};
};

struct BufInfo {
    uint32_t buffId = 0;
    uint8_t action = 0;      // a BuffAction
    uint8_t critical = 0;    // after the round only: 1 marks a critical hit of its attacker
    uint16_t property1 = 0;  // a BuffProperty
    int32_t value1 = 0;      // a loss is negative
    uint16_t property2 = 0;
    int32_t value2 = 0;
    uint8_t slot = 0;
};

struct AttackResult {  // what the attack did to one target
    uint8_t slot = 0;
    uint8_t code = 0;  // a HitCode. Hit back and thorns are the attacker's own entries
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
    uint8_t result = 0;  // a FightResult
    std::vector<RewardVO> rewards = {};
    FightMsg header = {};
    std::map<uint64_t, FightAidFriend> attackerAids = {}, defenderAids = {};
    std::vector<Friends> fighters = {};  // attackers first
    std::vector<FightRound> rounds = {};

    static FightMsgVO read(PacketReader& in);
    bool isNpc(const Friends& fighter) const { return !isBetweenPlayers(header.type) && fighter.slot > kSlotsASide; }
    static bool isAidFriend(const Friends& fighter) { return fighter.kind == kLentFighter; }
    const FightAidFriend* getAidFriendInfo(const Friends& fighter) const;  // null when he is none, or not listed
};

namespace Util {
// Reads a report over an earlier one: its aid fighters stay known, and a nameless defender keeps the name it had.
void parseFightMsgVO(PacketReader& in, FightMsgVO& report);
}  // namespace Util

}  // namespace zav
