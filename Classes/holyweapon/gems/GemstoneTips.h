#pragma once
// A gem's name and description, hanging from the point that was touched. It goes with the next touch, also one on itself, and
// lets that through.
#include "Components/windows/HangingTip.h"

namespace zav {

class GemstoneTips : public HangingTip {
public:
    enum class Side { right, left };  // of the point
    explicit GemstoneTips(uint32_t gemId);
    static void show(engine::Node& parent, engine::Point inWorld, uint32_t gemId, Side side = Side::right);
};

}  // namespace zav
