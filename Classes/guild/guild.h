#pragma once
// What the floors below ask of the guild. Its windows open through Door::guild and its neighbours (core/Door.h).

#include <cstdint>
#include <string>

namespace zav {

std::string getHoldName(uint32_t holdId);  // "" when there is no such stronghold
void openPendingPrayer();                  // the hero has come to the guild's map: perhaps he was sent there to pray

}  // namespace zav
