#pragma once
// The walking grid. The server counts in cells; figures stand on points of the map, a cell's being its lower left corner.
#include "core/app/MapConfig.h"
#include "engine/base/Geometry.h"

#include <algorithm>
#include <cstdint>

namespace zav {

inline constexpr uint32_t kExitNpc = 1;  // the point of this NPC is a map's exit; in a town it leads to the copies

struct RoleWalkPoint {  // a cell
    uint16_t x = 0, y = 0;
    friend bool operator==(RoleWalkPoint, RoleWalkPoint) = default;
};

inline float cellWidth() { return MapConfig::MAP_GRID_SIZE_WIDTH; }
inline float cellHeight() { return MapConfig::MAP_GRID_SIZE_HEIGHT; }
inline float skyline() { return 5 * cellHeight(); }  // nobody walks higher

inline engine::Point footPoint(float column, float row) { return {column * cellWidth(), row * cellHeight()}; }

inline RoleWalkPoint cellAt(engine::Point point)
{
    // A foot point divided again may come out a hair below its cell.
    const auto whole = [](float cells) { return uint16_t(std::max(cells + 0.001f, 0.f)); };
    return {whole(point.x / cellWidth()), whole(point.y / cellHeight())};
}

}  // namespace zav
