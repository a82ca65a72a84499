// The hero on the map: he walks, changes maps, beats monsters, practises, and regains or buys vigour.
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/map/maps.h"
#include "sandbox/server/map/practice.h"
#include "sandbox/server/map/townsfolk.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, failed = 1, tooLittleGold = 2, levelTooLow = 4, noneLeftToday = 8 };
constexpr int kMonsterType = 1;

XmlRow npcRow(uint32_t npcId) { return rowWith(worldTable("npc").child(1), "id", npcId); }
bool isEnemy(const Monster& monster) { return int(npcRow(monster.npcId)["type"]) == kMonsterType; }

// Checks in this order: a map of type 0 doesn't exist and fails, a hero below the needlevel is
// turned back, and only then may the map type's own admit rule decide. Without such a rule he is
// let in.
uint16_t admit(Visit& visit, uint32_t mapId, uint32_t entry)
{
    if (mapTypeOf(mapId) == 0) return failed;
    const XmlRow town = rowWith(worldTable("world").child(1), "destinationmapid", mapId);
    if (visit.role().level < int(town["needlevel"])) return levelTooLow;
    const auto& own = rulesOf(mapId).admit;
    return own ? own(visit, mapId, entry) : uint16_t(done);
}

void switchMap(PacketReader& in, Visit& visit)
{
    const uint32_t mapId = in.u32(), entry = in.u32();
    const uint16_t result = admit(visit, mapId, entry);
    // On success moveHero sends the reply 11 itself; a refusal goes out under the same number.
    result == done ? moveHero(visit, mapId) : visit.refuse(11, result);
}

void walk(PacketReader& in, Visit& visit)
{
    visit.role().x = in.u16();
    visit.role().y = in.u16();
    // Read only to get past it: the hero is put at once at the x and y that came first.
    in.u32();  // where he is going
    visit.send(12).u16(done);
    endPractice(visit);
}

// Monsters grow with the hero. He beats all but those that are marked as fierce.
FightMsgVO fightMonster(Visit& visit, const Monster& monster)
{
    // The fierce mark alone settles the outcome beforehand, and the defender gets the hero's own
    // level. Nothing is given here: attack hands out the report's rewards after a win.
    return fightUnkept(visit.realm, {.attacker = sideOf(visit.role()),
                                     .defender = monsterSide(monster.npcId, visit.role().level),
                                     .outcome = npcRow(monster.npcId).has("fierce") ? Outcome::lost : Outcome::won,
                                     .rewardsIfWon = {{.type = uint8_t(RewardType::silver), .count = 120},
                                                      {.type = uint8_t(RewardType::experience), .count = 5},
                                                      {.type = uint8_t(RewardType::ninjaSoul), .count = 3}}});
}

void attack(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    // A map type with an attack rule of its own takes over the whole request, so no step below
    // runs for it.
    if (const auto& own = rulesOf(visit.role().mapId).attack) return own(visit, id);
    const std::vector<Monster>& all = monstersOf(visit);
    const auto found = std::ranges::find(all, id, &Monster::id);
    if (found == all.end() || !isEnemy(*found)) return visit.refuse(19, failed);

    // A copy, because removeMonster erases the entry behind found while its npcId is still needed
    // for monsterBeaten.
    const Monster monster = *found;
    const FightMsgVO report = fightMonster(visit, monster);
    Request& reply = visit.send(19);
    reply.u16(done);
    writeReport(reply, report, visit.role());
    // After a defeat the monster stays on the map, no reward is given and no service is told.
    if (report.result != kAttackerWon) return reviveHero(visit);

    removeMonster(visit, id);
    for (const RewardVO& reward : report.rewards) visit.give(reward);
    // The list is the live one, so the beaten monster is already gone from it. Entries of another
    // type don't count: with one enemy and two exits on the map, beating that enemy makes wasLast
    // true.
    const bool wasLast = std::ranges::none_of(all, isEnemy);
    for (const Service* service : services())
        if (service->monsterBeaten) service->monsterBeaten(visit, monster.npcId, wasLast);
}

void practise(PacketReader&, Visit& visit)
{
    visit.send(160).u16(done);
    togglePractice(visit);
}

struct Rest {
    static constexpr const char* key = "rest";
    // The moment up to which vigour has been reckoned; 0 until the first tick.
    int64_t since = 0;
    SAVED(since)
};

// Up to what a new role has, also while he is away.
void regainVigour(Visit& visit)
{
    const XmlRow rule = worldTable("energy").child(1);
    const int64_t period = 60 * int(rule["minutes"]), missing = int64_t(Role().vigour) - visit.role().vigour;
    int64_t& since = visit.kept<Rest>().since;
    // While nothing is missing the clock starts anew at each tick, so time spent with full vigour
    // earns nothing later. It also leaves no whole period, so missing is above 0 wherever vigour
    // is added below.
    if (since == 0 || missing <= 0) since = visit.now();
    const int64_t periods = (visit.now() - since) / period;
    if (periods <= 0) return;
    // Moves on by whole periods only. With a period of 300 seconds and 720 gone by, two periods
    // are paid, this grows by 600, and 120 seconds stay for the next one.
    since += periods * period;
    visit.add(&Role::vigour, uint32_t(std::min(missing, periods * int(rule["energy"]))));
}

void buyVigour(PacketReader&, Visit& visit)
{
    const uint32_t purchase = visit.role().vigourBought + 1;
    const XmlRow allowance = rowWith(worldTable("energy").child(3), "viplevel", visit.role().vipLevel);
    // The price depends on which purchase of the day this is. A band ends before its hightime:
    // with 3 in the first band, purchases 1 and 2 belong to it and the third to the next. The rows
    // must therefore stand in rising order.
    XmlRow band = worldTable("energy").child(2).child(1);
    while (band && purchase >= uint32_t(band["hightime"])) band = band.next();
    // This limit is inclusive: a usetime of 2 allows the second purchase and refuses the third. It
    // is checked before pay, so such a refusal costs no gold.
    if (!band || purchase > uint32_t(allowance["usetime"])) return visit.refuse(520, noneLeftToday);
    if (!visit.pay(&Role::gold, band["usegold"])) return visit.refuse(520, tooLittleGold);
    visit.give(RewardType::energy, band["getenergy"]);
    // The count rises only once the gold is paid, and the reply carries the new number. newDay
    // sets it back to 0.
    visit.send(520).u16(done).u16(++visit.role().vigourBought);
    countDeed(visit, Deed::vigourPurchase);
}

}  // namespace

const Service& mapService()
{
    static const Service service{
        .handlers = {{11, switchMap},
                     {12, walk},
                     {19, attack},
                     {21, [](PacketReader&, Visit& visit) { leaveMap(visit); }},
                     {160, practise},
                     {520, buyVigour}},
        .entering = showMap,
        .newDay = [](Visit& visit) { visit.set(&Role::vigourBought, 0); },
        .tick =
            [](Visit& visit) {
                // Practice and vigour reckon from stored times, so a late tick still pays for
                // every whole round or period. The strollers only compare this second with the one
                // before.
                stroll(visit);
                keepPractising(visit);
                regainVigour(visit);
            },
        .commands = {{"crowd", [](Visit& visit, int64_t count) { setCrowd(visit, int(count)); }}},
    };
    return service;
}

}  // namespace zav::sandbox
