#pragma once
#include "engine/base/Clock.h"

#include <random>

namespace zav::sandbox {

// The tick at which the client gets what is sent now: 200 to 800 ms later, by the seed; 0 = at once. No dice is kept, so that
// requests of the same moment may come in any order.
inline int64_t arrival(unsigned seed)
{
    const int64_t now = engine::tickMilliseconds();
    return seed == 0 ? now : now + 200 + int64_t(std::mt19937(seed + unsigned(now))() % 601);
}

// By the same seed: whether what the server tells unasked comes before the reply of the same request, or after it.
inline bool isReplyLast(unsigned seed) { return std::mt19937(seed * 7919 + unsigned(engine::tickMilliseconds()))() % 2 == 0; }

}  // namespace zav::sandbox
