/*
 * Moves the hero between maps and keeps the list of what stands on his present one. moveHero and
 * leaveMap both go through arrive, which ends what was going on at the old place, remembers the
 * town he leaves, changes the role and lets showMap build the new list. That list lasts until the
 * next showMap, and addMonster and removeMonster change it and tell the client in between. A map
 * type can hook its own rules into leaving and entering.
 */
#include "sandbox/server/map/maps.h"

#include "map/MapMode.h"
#include "sandbox/server/Service.h"
#include "sandbox/server/map/practice.h"
#include "sandbox/server/map/townsfolk.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

struct Home {  // where the hero stood when he left his town
    static constexpr const char* key = "home";
    bool isAway = false;
    uint32_t mapId = 1;
    uint16_t x = 6, y = 3;
    SAVED(isAway, mapId, x, y)
};

struct Cast {
    std::vector<Monster> monsters;
    // Starts again at 20001 with each showMap, so an id means something only until the map is
    // shown anew.
    uint64_t nextId = 20001;
};

XmlRow mapRow(uint32_t mapId) { return rowWith(worldTable("map"), "id", mapId); }

Monster& cast(Visit& visit, uint32_t npcId, uint16_t x, uint16_t y)
{
    Cast& all = visit.passing<Cast>();
    return all.monsters.emplace_back(Monster{all.nextId++, npcId, x, y});
}

void announce(Visit& visit, const std::vector<Monster>& monsters)
{
    if (monsters.empty()) return;
    visit.send(16).u16(monsters.size()).list(monsters, [](Request& out, const Monster& one) {
        out.u64(one.id).u32(one.npcId).u16(one.x).u16(one.y);
    });
}

// `reply` is 11 or 21.
void arrive(Visit& visit, uint16_t reply, uint32_t mapId, uint16_t x, uint16_t y)
{
    Role& hero = visit.role();
    endPractice(visit);
    openChest(visit);  // or what he has won would be lost
    // Runs while the role still has the old map and place, so the rule sees where he was.
    if (const auto& leaving = rulesOf(hero.mapId).leaving) leaving(visit);
    Home& home = visit.kept<Home>();
    // Only a town is remembered, and before x and y are overwritten. Going from town 1 to a wild
    // map and on to another one keeps the spot in town 1.
    if (mapTypeOf(hero.mapId) == kTownMap) home = {.mapId = hero.mapId, .x = hero.x, .y = hero.y};
    home.isAway = mapTypeOf(mapId) != kTownMap;
    hero.mapId = mapId;
    hero.x = x;
    hero.y = y;
    visit.send(reply).u16(0).u32(mapId).u16(x).u16(y);
    showMap(visit);
}

}  // namespace

int mapTypeOf(uint32_t mapId) { return mapRow(mapId)["maptype"]; }

const MapRules& rulesOf(uint32_t mapId)
{
    // Static, so that the reference handed out for a type without rules stays valid.
    static const MapRules none;
    const int type = mapTypeOf(mapId);
    for (const Service* service : services())
        if (service->maps.contains(type)) return service->maps.at(type);
    return none;
}

void returnToTown(Role& role)
{
    Home& home = role.part<Home>();
    // In a town the role's own place is the right one, and the remembered one may be older.
    if (!home.isAway) return;
    home.isAway = false;
    role.mapId = home.mapId;
    role.x = home.x;
    role.y = home.y;
}

void moveHero(Visit& visit, uint32_t mapId) { arrive(visit, 11, mapId, mapRow(mapId)["bornx"], mapRow(mapId)["borny"]); }

void leaveMap(Visit& visit)
{
    const Role& hero = visit.role();
    // In a town there is nowhere to go back to, so he arrives again where he stands and gets the
    // map shown anew.
    if (mapTypeOf(hero.mapId) == kTownMap) return arrive(visit, 21, hero.mapId, hero.x, hero.y);
    const Home home = visit.kept<Home>();
    arrive(visit, 21, home.mapId, home.x, home.y);
}

void showMap(Visit& visit)
{
    const uint32_t mapId = visit.role().mapId;
    visit.passing<Cast>() = {};
    for (XmlRow point : worldTable("npc").child(2))
        if (uint32_t(point["mapid"]) == mapId) cast(visit, point["npcid"], point["centerx"], point["centery"]);
    announce(visit, monstersOf(visit));
    gatherTownsfolk(visit, mapTypeOf(mapId) == kTownMap);
    // Comes last, since the steps above reset the monsters and the crowd and would wipe out
    // whatever the rule adds or fences.
    if (const auto& entered = rulesOf(mapId).entered) entered(visit);
}

void reviveHero(Visit& visit)
{
    Role& hero = visit.role();
    hero.x = mapRow(hero.mapId)["bornx"];
    hero.y = mapRow(hero.mapId)["borny"];
    visit.send(24).u64(hero.id).u16(hero.x).u16(hero.y);
}

void addMonster(Visit& visit, uint32_t npcId, uint16_t x, uint16_t y) { announce(visit, {cast(visit, npcId, x, y)}); }

void removeMonster(Visit& visit, uint64_t id)
{
    std::erase_if(visit.passing<Cast>().monsters, [id](const Monster& monster) { return monster.id == id; });
    // Sent even if no monster had this id.
    visit.send(17).u16(1).u64(id);
}

const std::vector<Monster>& monstersOf(Visit& visit) { return visit.passing<Cast>().monsters; }

}  // namespace zav::sandbox
