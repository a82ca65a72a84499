#pragma once
// A role's items, for the other services. `visit.give(RewardType::item, count, id)` gives some; what finds no room is lost, so
// ask hasRoomFor() before taking a price. Whatever takes a Visit tells the client.
#include <cstdint>
#include <vector>

namespace zav {
struct RewardVO;
}

namespace zav::sandbox {

struct Role;
class Visit;

uint32_t countItems(Role& role, uint32_t id);               // in the bag
bool takeItems(Visit& visit, uint32_t id, uint32_t count);  // false, and nothing is taken, when he has fewer
bool hasRoomFor(Role& role, uint32_t id, uint32_t count);
bool hasRoomFor(Role& role, const std::vector<RewardVO>& rewards);  // for each of the items among them
void giveItems(Visit& visit, uint32_t id, uint32_t count);

uint32_t firstWeaponOf(uint32_t partner);  // the plainest that fits his class

// For a role that is being set up: nobody is told.
void stockItems(Role& role, uint32_t id, uint32_t count = 1);
void stockWorn(Role& role, uint32_t partner, uint32_t id, int level = 1);

}  // namespace zav::sandbox
