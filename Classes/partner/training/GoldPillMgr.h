#pragma once
// The gold pills that one partner has taken: three groups of six levels of up to seven positions. Here and on the wire all
// three count from 0; the pill table counts from 1.
#include <algorithm>
#include <array>
#include <compare>
#include <cstdint>

namespace zav {

struct PillPlace {
    uint8_t group, level, position;
    auto operator<=>(const PillPlace&) const = default;
};

struct GoldPillLvl {
    struct Position {
        uint32_t value = 0;  // what it adds
        bool activated = false;
    };
    std::array<Position, 7> positions = {};
    uint8_t count = 0;  // how many of them this level has

    uint8_t GetActivatedPosNum() const { return uint8_t(std::ranges::count_if(positions, &Position::activated)); }
    bool isComplete() const { return GetActivatedPosNum() >= count; }
    uint32_t sum() const;  // what its positions add
    void setCount(size_t wanted) { count = uint8_t(std::min(wanted, positions.size())); }
};

struct GoldPill {
    static constexpr uint8_t kLevels = 6;
    std::array<GoldPillLvl, kLevels> levels = {};
};

struct GoldPillMgr {
    static constexpr uint8_t kGroups = 3;
    std::array<GoldPill, kGroups> groups = {};

    void InitEachLvlGoldPillNum();                      // by the table, for a new recruit
    uint32_t GetGoldPillSumValue(uint8_t group) const;  // by the table
    void activate(PillPlace place, uint32_t value);     // a place outside the grid is skipped
};

}  // namespace zav
