#pragma once
// The arena's daily reward, for the list of what can be claimed.
#include <cstdint>

namespace zav::sandbox {

class Visit;

uint32_t arenaRewardRank(Visit& visit);
bool isArenaRewardWaiting(Visit& visit);

}  // namespace zav::sandbox
