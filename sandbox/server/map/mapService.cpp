// The hero on the map: he walks, changes maps, beats monsters, practises and buys vigour.
#include "sandbox/server/Service.h"
#include "sandbox/server/map/maps.h"
#include "sandbox/server/map/practice.h"
#include "sandbox/server/map/townsfolk.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

enum Result : uint16_t { done = 0, failed = 1, tooLittleGold = 2, levelTooLow = 4, noneLeftToday = 8 };
constexpr int kMonsterType = 1;
constexpr uint32_t kVigourPrice = 20, kVigourGained = 40, kPurchasesADay = 10;

XmlRow npcRow(uint32_t npcId) { return rowWith(worldTable("npc").child(1), "id", npcId); }
bool isEnemy(const Monster& monster) { return int(npcRow(monster.npcId)["type"]) == kMonsterType; }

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
    result == done ? moveHero(visit, mapId) : visit.refuse(11, result);
}

void walk(PacketReader& in, Visit& visit)
{
    visit.role().x = in.u16();
    visit.role().y = in.u16();
    in.u32();  // where he is going
    visit.send(12).u16(done);
    endPractice(visit);
}

// The hero alone fells the monster's fighters, one with each blow.
void writeReport(Request& out, const Role& hero, const Monster& monster, const std::vector<RewardVO>& rewards)
{
    constexpr unsigned kHeroSlot = 5, kFirstEnemySlot = 10, kHitPoints = 400, kPlainAttack = 101;
    std::vector<uint32_t> enemies;
    for (XmlRow fighter : npcRow(monster.npcId).from("partner")) enemies.push_back(fighter["partnerid"]);

    out.u64(monster.id).u8(1);
    writeRewards(out, rewards);
    out.u8(1).u32(0);
    out.u64(hero.id).u32(hero.initiative).u32(0).text(hero.name).u32(hero.templateId).u32(0);
    out.u64(monster.id).u32(1).u32(0).text(std::string(npcRow(monster.npcId)["name"])).u32(monster.npcId).u32(0);
    out.u8(0).u8(0);  // nobody has lent a fighter
    out.u8(1).u32(hero.templateId).u16(hero.level).u64(hero.id).u8(1).u8(kHeroSlot).u32(900).u32(900).u32(50);
    out.u8(enemies.size());
    for (unsigned i = 0; i < enemies.size(); ++i)
        out.u32(enemies[i])
            .u16(hero.level)
            .u64(monster.id)
            .u8(0)
            .u8(kFirstEnemySlot + i)
            .u32(kHitPoints)
            .u32(kHitPoints)
            .u32(0);
    out.u8(enemies.size());
    for (unsigned i = 0; i < enemies.size(); ++i)
        out.u8(0)
            .u8(kHeroSlot)
            .u32(kPlainAttack)
            .u32(0)
            .u8(1)
            .u8(kFirstEnemySlot + i)
            .u8(0)
            .u32(0)
            .u32(kHitPoints)
            .u32(0)
            .u8(0);
}

void attack(PacketReader& in, Visit& visit)
{
    const uint64_t id = in.u64();
    if (const auto& own = rulesOf(visit.role().mapId).attack) return own(visit, id);
    const std::vector<Monster>& all = monstersOf(visit);
    const auto found = std::ranges::find(all, id, &Monster::id);
    if (found == all.end() || !isEnemy(*found)) return visit.refuse(19, failed);

    const Monster monster = *found;
    const std::vector<RewardVO> rewards{{.type = uint8_t(RewardType::silver), .count = 120},
                                        {.type = uint8_t(RewardType::ninjaSoul), .count = 3}};
    Request& reply = visit.send(19);
    reply.u16(done);
    writeReport(reply, visit.role(), monster, rewards);
    removeMonster(visit, id);
    for (const RewardVO& reward : rewards) visit.give(reward);
    const bool wasLast = std::ranges::none_of(all, isEnemy);
    for (const Service* service : services())
        if (service->monsterBeaten) service->monsterBeaten(visit, monster.npcId, wasLast);
}

void practise(PacketReader&, Visit& visit)
{
    visit.send(160).u16(done);
    togglePractice(visit);
}

void buyVigour(PacketReader&, Visit& visit)
{
    if (visit.role().vigourBought >= kPurchasesADay) return visit.refuse(520, noneLeftToday);
    if (!visit.pay(&Role::gold, kVigourPrice)) return visit.refuse(520, tooLittleGold);
    visit.give(RewardType::energy, kVigourGained);
    visit.send(520).u16(done).u16(++visit.role().vigourBought);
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
                stroll(visit);
                keepPractising(visit);
            },
        .commands = {{"crowd", [](Visit& visit, int64_t count) { setCrowd(visit, int(count)); }}},
    };
    return service;
}

}  // namespace zav::sandbox
