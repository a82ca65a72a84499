#pragma once
// The squares of a board game that is played on a map of its own, numbered from 0.
#include "core/config/Xml.h"
#include "map/scene/grid.h"

#include <map>

namespace zav {

struct ChequerVO {
    RoleWalkPoint cell;
    int event = 0;
    engine::Point place() const { return footPoint(cell.x, cell.y); }
};

struct Board {
    uint32_t copyId = 0;  // of the dungeon copy whose map it lies on
    std::map<int, ChequerVO> squares = {};
    static Board read(const XmlRow& row);

    const ChequerVO* find(int square) const;  // null when there is none
    int last() const { return squares.empty() ? 0 : std::max(0, squares.rbegin()->first); }
    uint32_t mapId() const;  // 0 without its copy
    void enter() const;      // asks for its map
};

}  // namespace zav
