#pragma once
// The practice server's battles, for every service that lets somebody fight. Two sides and a fight type give a report that adds
// up; paying, giving the rewards and what else follows from it is the caller's.
//
//     const FightMsgVO report = fight(visit.realm, {.type = kArenaFight,
//                                                   .attacker = sideOf(visit.role()),
//                                                   .defender = rivalSide(id, "阿风", 3, 48),
//                                                   .rewardsIfWon = {{.type = uint8_t(RewardType::fame), .count = 20}}});
//     Request& reply = visit.send(153);
//     reply.u16(done);
//     writeReport(reply, report, visit.role());
#include "Net/messages/BattleReport.h"
#include "sandbox/server/saved.h"

#include <optional>

namespace zav::sandbox {

class Realm;
struct Role;

struct Fighter {
    uint32_t templateId = 0;  // his row in "partner", of a monster in "npcpartner"
    int level = 1;
    int cell = 0;  // of the formation, 0 to 8
    int hitPoints = 0, maxHitPoints = 0;
    int attack = 0;         // about what a plain blow takes
    uint64_t lenderId = 0;  // of the player whose fighter helps out; 0: the side's own
    std::string lenderName = {};
    SAVED(templateId, level, cell, hitPoints, maxHitPoints, attack, lenderId, lenderName)
};

struct Side {
    uint64_t id = 0;
    std::string name = {};
    uint32_t initiative = 0;             // the higher one begins
    uint32_t pvpBuffId = 0;              // its row in "pvpbuff"; only shown
    uint32_t uniqueSkillId = 0;          // the leader's skill; 0: that of his template
    std::vector<Fighter> fighters = {};  // the leader first
    SAVED(id, name, initiative, pvpBuffId, uniqueSkillId, fighters)
};

// In the fight types of players (isBetweenPlayers) both sides are teams; in all others the defenders are monsters.
Side sideOf(Role& role);  // who stands on his formation, as strong as they are
Side rivalSide(uint64_t id, const std::string& name, uint32_t templateId, int level);  // a made-up player, with partners
Side monsterSide(uint32_t npcId, int level);  // its fighters in "npc"; a boss gets his hit points afterwards

enum class Outcome { open, won, lost, notPassed };  // for the attacker. notPassed: he wins, but misses a rebirth's condition

struct Battle {
    uint8_t type = kMonsterFight;
    uint32_t rebirthCopyId = 0;
    Side attacker = {}, defender = {};
    Outcome outcome = Outcome::open;
    int turns = 0;  // an attacker who need not win has lost after so many; 0: to the end
    std::vector<RewardVO> rewardsIfWon = {}, rewardsIfLost = {};
    uint32_t seed = 0;
    SAVED(type, rebirthCopyId, attacker, defender, outcome, turns, rewardsIfWon, rewardsIfLost, seed)
};

FightMsgVO playOut(const Battle& battle);  // the same battle gives the same report; it has no id

// With a new seed. The battle is kept under the report's id, also over a restart, until 200 later ones have come.
FightMsgVO fight(Realm& realm, Battle battle);
FightMsgVO fightUnkept(Realm& realm, Battle battle);  // one that nobody asks for again: a monster, a boss
std::optional<FightMsgVO> keptReport(Realm& realm, uint64_t reportId);

void writeReport(Request& out, const FightMsgVO& report, const Role& viewer);  // as FightMsgVO::read reads it

int hitPointsLeft(const FightMsgVO& report,
                  int slot);                // at its end; slots 1 to 9 are the attacker's cells, 10 to 18 the other's
int damageDealt(const FightMsgVO& report);  // what the defenders have lost

}  // namespace zav::sandbox
