#pragma once
// What the dungeon copies tell the esoteric arts.
#include <cstdint>

namespace zav::sandbox {

class Visit;

void openArtsOf(Visit& visit, uint32_t clearedCopy);  // once the role may use arts at all

}  // namespace zav::sandbox
