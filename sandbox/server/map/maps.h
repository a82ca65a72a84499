#pragma once
// The maps of the practice server, for other services. A kind of map with rules of its own is a `MapRules` in the service's
// list, a won fight is told to its `monsterBeaten` (sandbox/server/Service.h).
#include <cstdint>
#include <vector>

namespace zav::sandbox {

class Visit;
struct MapRules;
struct Role;

struct Monster {  // or an NPC, or an exit
    uint64_t id = 0;
    uint32_t npcId = 0;
    uint16_t x = 0, y = 0;
};

int mapTypeOf(uint32_t mapId);  // 0: there is no such map
const MapRules& rulesOf(uint32_t mapId);
void returnToTown(Role& role);  // before he enters the game: what he had left his town for is over

// Each tells the client.
void moveHero(Visit& visit, uint32_t mapId);  // to its birthplace, unasked: 11 and who is there
void leaveMap(Visit& visit);                  // back to where he stood in his town: 21 and who is there
void showMap(Visit& visit);                   // who is there
void reviveHero(Visit& visit);                // at the map's birthplace: 24
void addMonster(Visit& visit, uint32_t npcId, uint16_t x, uint16_t y);
void removeMonster(Visit& visit, uint64_t id);
void dropChest(Visit& visit, uint32_t copyId);  // with the rewards of that copy, where the hero stands: 60
void openChest(Visit& visit);                   // if he has one

// Those of the hero's map. They come from the points of "Config/npc.dat".
const std::vector<Monster>& monstersOf(Visit& visit);

}  // namespace zav::sandbox
