// The bosses of the boss maps. One is there whenever the hero comes, and stays as he left him until he is dead or the day is
// over. Three others fight along, and leave the last blow to him.
#include "activity/helper/tiles.h"
#include "map/MapMode.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/map/maps.h"
#include "sandbox/server/map/townsfolk.h"

#include <algorithm>
#include <array>

namespace zav::sandbox {

namespace {

// Stages a boss fight for one hero. welcome starts or resumes it when he enters, goOn lets the
// three others strike on the tick, and attack plays out his own assault and pays for it. Damage,
// level and rebirths stay in a saved BossFight for each map; Stay holds what counts until he
// enters again. After an attack that leaves the boss alive the hero must wait until revivesAt,
// unless buyRebirth or payOffBossRevival ends the wait. At zero hit points all blows stop, and the
// next welcome begins a new fight.
enum Result : uint16_t { done = 0, failed = 1 };
constexpr int kWait = 5, kBetweenBlows = 6, kLingering = 5;  // seconds
constexpr int kTurns = 12, kTopLevel = 5, kPercentALevel = 20;
constexpr uint8_t kForInsight = 1;
constexpr int kWorldBossModule = 19;
constexpr uint32_t kPrize = 1002;  // an item, with every second attack
constexpr const char* kOthers[] = {"阿风", "静水", "白露"};
constexpr uint64_t kFirstOther = 900001;
constexpr int kOthersCount = int(std::size(kOthers));

struct BossFight {
    // Zero stands both for an entry that fightOf has just made and for a dead boss; welcome treats
    // the two alike.
    uint32_t hitPoints = 0;
    uint32_t damage = 0;
    std::array<uint32_t, kOthersCount> othersDamage = {};
    int attacks = 0, level = 0, rebirths = 0;
    int64_t opensAt = 0, revivesAt = 0;
    SAVED(hitPoints, damage, othersDamage, attacks, level, rebirths, opensAt, revivesAt)
};

struct BossFights {
    static constexpr const char* key = "bosses";
    std::map<uint32_t, BossFight> byMap;
    SAVED(byMap)
};

struct Stay {  // on the map
    bool isAutomatic = false, hasLatecomer = false;
    int64_t nextBlows = 0;
    int64_t closesAt = 0;  // 0: not yet
};

bool isAtBoss(Visit& visit) { return isBossMap(mapTypeOf(visit.role().mapId)); }
// Looking makes an empty entry when the map has none, so handlers that can be called from
// elsewhere check isAtBoss first.
BossFight& fightOf(Visit& visit) { return visit.kept<BossFights>().byMap[visit.role().mapId]; }

XmlRow tableOf(uint32_t mapId) { return worldTable(mapTypeOf(mapId) == kWorldBossMap ? "boss" : "familyboss"); }
XmlRow settingOf(uint32_t mapId) { return rowWith(tableOf(mapId).child("configs"), "mapid", mapId); }
XmlRow rules(Visit& visit, const char* section) { return tableOf(visit.role().mapId).child(section); }
XmlRow bossOf(Visit& visit) { return rowWith(rules(visit, "bosses"), "id", int(settingOf(visit.role().mapId)["id"])); }
uint32_t fullHitPoints(Visit& visit) { return bossOf(visit)["bossblood"]; }

bool isReviving(Visit& visit) { return isAtBoss(visit) && fightOf(visit).revivesAt > visit.now(); }
std::vector<std::string> rebirthPrices(Visit& visit) { return rules(visit, "revive")["cycleusegold"]; }
unsigned rebirthsLeft(Visit& visit) { return unsigned(rebirthPrices(visit).size()) - unsigned(fightOf(visit).rebirths); }

// --- what everybody is told

// The best three, and the hero without a rank when he is not among them.
void writeRanking(Request& out, Visit& visit)
{
    struct Line {
        uint64_t id;
        std::string name;
        uint32_t damage;
    };
    const BossFight& fight = fightOf(visit);
    std::vector<Line> lines{{visit.role().id, visit.role().name, fight.damage}};
    for (size_t i = 0; i < kOthersCount; ++i) lines.push_back({kFirstOther + i, kOthers[i], fight.othersDamage[i]});
    std::erase_if(lines, [](const Line& line) { return line.damage == 0; });
    std::ranges::stable_sort(lines, std::greater(), &Line::damage);
    // Four lines mean that everybody has done damage. With 500 against 900, 800 and 700 the hero
    // is last and stays as a fourth line of rank 0; with 750 he is third, and the 700 is dropped.
    if (lines.size() > kOthersCount && lines.back().id != visit.role().id) lines.pop_back();

    out.u8(lines.size());
    for (size_t i = 0; i < lines.size(); ++i) {
        out.u8(i < kOthersCount ? i + 1 : 0).u64(lines[i].id).text(lines[i].name).u32(lines[i].damage);
        // In ten-thousandths of the full hit points: 30,000 of 2,000,000 gives 150. In 32 bits the
        // product would overflow from a damage of 429,497.
        out.u16(unsigned(uint64_t(lines[i].damage) * 10'000 / fullHitPoints(visit)));
    }
}

void tellDamage(Visit& visit)
{
    visit.send(512).u32(fightOf(visit).hitPoints).u32(fullHitPoints(visit));
    writeRanking(visit.send(513), visit);
}

void welcome(Visit& visit)
{
    BossFight& fight = fightOf(visit);
    // A living boss keeps his wounds, and the hero his level and any wait for revival. For a new
    // one the assignment also clears what is not named here: damage totals, attacks, level and
    // rebirths.
    if (fight.hitPoints == 0) fight = {.hitPoints = fullHitPoints(visit), .opensAt = visit.now() + kWait};
    visit.passing<Stay>() = {};
    const int blockLine = settingOf(visit.role().mapId)["offsetx"];
    fenceCrowd(visit, blockLine - 4, blockLine);
    setCrowd(visit, kOthersCount);
    Request& state = visit.send(510);
    state.u32(bossOf(visit)["npcid"]).u32(fight.hitPoints).u32(fullHitPoints(visit)).u16(kOthersCount + 1);
    state.u32(visit.secondsUntil(fight.opensAt));
    writeRanking(state, visit);
    state.u8(fight.level).u8(false).u32(visit.secondsUntil(fight.revivesAt)).u8(rebirthsLeft(visit));
}

// --- blows

FightMsgVO fightBoss(Visit& visit)
{
    const BossFight& fight = fightOf(visit);
    Battle battle{.type = kBossFight,
                  .attacker = sideOf(visit.role()),
                  .defender = monsterSide(bossOf(visit)["npcid"], bossOf(visit)["bosslevel"]),
                  .turns = kTurns};
    // Multiplies before dividing, so that small values lose less: 250 at level 3 gains 250 * 3 *
    // 20 / 100 = 150 and becomes 400.
    for (Fighter& fighter : battle.attacker.fighters) fighter.attack += fighter.attack * fight.level * kPercentALevel / 100;
    Fighter& boss = battle.defender.fighters.at(0);
    boss.hitPoints = int(fight.hitPoints);
    boss.maxHitPoints = int(fullHitPoints(visit));
    return fightUnkept(visit.realm, battle);
}

void payForAttack(Visit& visit, uint32_t damage)
{
    // The increment comes first, so prizes is 1 on the even attacks on this boss and 0 on the odd
    // ones. A damage of 12,345 brings 1,284 silver and 13 fame; no damage still brings 50 and 1.
    const uint32_t silver = damage / 10 + 50, fame = damage / 1000 + 1, prizes = ++fightOf(visit).attacks % 2 == 0;
    visit.send(517).u32(damage).u32(silver).u32(fame).u32(kPrize).u8(prizes);
    visit.give(RewardType::silver, silver);
    visit.give(RewardType::fame, fame);
    if (prizes > 0) visit.give(RewardType::item, prizes, kPrize);
}

// He who fights by himself gets no report.
void attack(Visit& visit, uint64_t monsterId)
{
    BossFight& fight = fightOf(visit);
    if (fight.hitPoints == 0 || visit.now() < fight.opensAt || isReviving(visit)) return visit.refuse(19, failed);
    const FightMsgVO report = fightBoss(visit);
    if (!visit.passing<Stay>().isAutomatic) {
        Request& reply = visit.send(19);
        reply.u16(done);
        writeReport(reply, report, visit.role());
    }
    // damageDealt counts all defenders, so it is held to what the boss has left; a larger sum
    // would wrap the unsigned hit points.
    const uint32_t damage = uint32_t(std::clamp(damageDealt(report), 0, int(fight.hitPoints)));
    fight.hitPoints -= damage;
    fight.damage += damage;
    tellDamage(visit);
    payForAttack(visit, damage);
    countDeed(visit, Deed::bossAttack);
    reviveHero(visit);
    if (fight.hitPoints > 0) {
        // The report's outcome plays no part: the hero waits after each attack that the boss
        // survives.
        fight.revivesAt = visit.now() + int(rules(visit, "revive")["revivetime"]);
    } else {
        removeMonster(visit, monsterId);
        visit.passing<Stay>().closesAt = visit.now() + kLingering;
    }
}

void letOthersStrike(Visit& visit)
{
    BossFight& fight = fightOf(visit);
    for (uint32_t& total : fight.othersDamage) {
        // Capped at one less than he has left, so these blows cannot kill. With 500 left, a blow
        // of 1,200 becomes 499 and those after it 0. At zero hit points the subtraction would
        // wrap; goOn returns before that.
        const uint32_t blow = std::min(fullHitPoints(visit) / 2000 + uint32_t(visit.realm.roll(900)), fight.hitPoints - 1);
        total += blow;
        fight.hitPoints -= blow;
    }
    tellDamage(visit);
}

void goOn(Visit& visit)
{
    if (!isAtBoss(visit)) return;
    Stay& stay = visit.passing<Stay>();
    // Stands before the check for a dead boss, because closesAt is set when he dies.
    if (stay.closesAt != 0 && visit.now() >= stay.closesAt) {
        stay.closesAt = 0;
        visit.send(518).u8(0);
    }
    // Entering a new fight at second 100 opens it at 105; the others strike from 106 on, and then
    // at least six seconds apart.
    if (fightOf(visit).hitPoints == 0 || visit.now() < std::max(fightOf(visit).opensAt + 1, stay.nextBlows)) return;
    // Happens once a stay. The latecomer swells the crowd but neither strikes nor is ranked; the
    // number sent counts the hero too.
    if (!std::exchange(stay.hasLatecomer, true)) {
        setCrowd(visit, kOthersCount + 1);
        visit.send(511).u16(kOthersCount + 2);
    }
    stay.nextBlows = visit.now() + kBetweenBlows;
    letOthersStrike(visit);
}

// --- what the hero asks for

uint16_t admit(Visit& visit, uint32_t mapId, uint32_t settingId)
{
    const bool isOpen = mapTypeOf(mapId) != kWorldBossMap || visit.role().modules.contains(kWorldBossModule);
    return isOpen && uint32_t(settingOf(mapId)["id"]) == settingId ? done : failed;
}

void toggleAutoFight(PacketReader&, Visit& visit)
{
    if (!isAtBoss(visit) || visit.role().level < int(settingOf(visit.role().mapId)["autofightlevel"]))
        return visit.refuse(514, failed);
    visit.passing<Stay>().isAutomatic = !visit.passing<Stay>().isAutomatic;
    visit.send(514).u16(done);
}

void buyRebirth(PacketReader&, Visit& visit)
{
    if (!isReviving(visit) || rebirthsLeft(visit) == 0 ||
        visit.role().vipLevel < uint32_t(rules(visit, "revive")["cycleopviplevel"]))
        return visit.refuse(515, failed);
    BossFight& fight = fightOf(visit);
    // The rebirths used so far pick the price: the first costs entry 0, the third entry 2.
    // rebirthsLeft has been checked above, so the entry exists.
    if (!visit.pay(&Role::gold, XmlValue(rebirthPrices(visit).at(size_t(fight.rebirths))))) return visit.refuse(515, failed);
    ++fight.rebirths;
    fight.revivesAt = 0;
    visit.send(515).u16(done).u8(rebirthsLeft(visit));
}

bool payToInspire(Visit& visit, bool withInsight)
{
    const XmlRow prices = rules(visit, "fight");
    if (withInsight) return visit.pay(&Role::insight, prices["esofightused"]);
    return visit.role().vipLevel >= uint32_t(prices["goldfightopviplevel"]) && visit.pay(&Role::gold, prices["goldfightused"]);
}

// Gold never fails; insight does, the more often the higher the level.
void inspire(PacketReader& in, Visit& visit)
{
    const bool withInsight = in.u8() == kForInsight;
    // payToInspire takes the price, so it must come after the checks of map and top level.
    if (!isAtBoss(visit) || fightOf(visit).level == kTopLevel || !payToInspire(visit, withInsight))
        return visit.refuse(516, failed);
    int& level = fightOf(visit).level;
    // Insight is spent even when the roll fails: at level 3 a roll of 2 changes nothing, a 3
    // raises the level. The reply says done either way.
    if (!withInsight || visit.realm.roll(kTopLevel) >= level) ++level;
    visit.send(516).u16(done).u8(level);
}

void setHitPoints(Visit& visit, int64_t hitPoints)
{
    if (!isAtBoss(visit) || fightOf(visit).hitPoints == 0) return;
    // At least 1, so the command cannot kill the boss and bypass what attack does on his death.
    fightOf(visit).hitPoints = uint32_t(std::clamp<int64_t>(hitPoints, 1, fullHitPoints(visit)));
    tellDamage(visit);
}

bool payOffBossRevival(Visit& visit)
{
    if (!isReviving(visit) || !visit.pay(&Role::gold, rules(visit, "revive")["reviveusegold"])) return false;
    fightOf(visit).revivesAt = 0;
    return true;
}

}  // namespace

const Service& bossService()
{
    static const MapRules map{.admit = admit, .entered = welcome, .attack = attack};
    static const Service service{
        .handlers = {{514, toggleAutoFight}, {515, buyRebirth}, {516, inspire}},
        .newDay =
            [](Visit& visit) {
                // The map he stands on is spared, so a fight under way outlasts the change of day.
                std::erase_if(visit.kept<BossFights>().byMap,
                              [&](const auto& fight) { return fight.first != visit.role().mapId; });
            },
        .tick = goOn,
        .maps = {{kWorldBossMap, map}, {kGuildBossMap, map}},
        .commands = {{"bosshp", setHitPoints}},
        .cooldowns = {{int(Cooldown::bossRevival), [](Visit& visit, uint32_t) { return payOffBossRevival(visit); }}},
    };
    return service;
}

}  // namespace zav::sandbox
