#pragma once
// The hero's id as messages carry it; his record keeps it as decimal text.
#include "core/data/PlayerDataProxy.h"

#include <cstdlib>

namespace zav {

inline uint64_t heroId() { return std::strtoull(PlayerDataProxy::getPlayer().id.c_str(), nullptr, 10); }

}  // namespace zav
