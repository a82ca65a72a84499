#pragma once
// The gold pills that one partner has taken: three groups of six levels of up to seven positions. Here and on the wire all
// three count from 0; the pill table counts from 1.
#include <algorithm>
#include <array>
#include <cstdint>

namespace zav {

struct GoldPillLvl {
    struct Position {
        uint32_t value = 0;  // what it adds
        bool activated = false;
    };
    std::array<Position, 7> positions = {};
    uint8_t count = 0;  // how many of them this level has

    uint8_t GetActivatedPosNum() const { return uint8_t(std::ranges::count_if(positions, &Position::activated)); }
};

struct GoldPill {
    std::array<GoldPillLvl, 6> levels = {};
};

struct GoldPillMgr {
    std::array<GoldPill, 3> groups = {};
};

}  // namespace zav
