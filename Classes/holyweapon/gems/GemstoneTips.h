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
    void refresh(uint64_t stackUid, engine::Point inWorld, Side side = Side::right);  // tells of another gem, and there

private:
    void tell(uint32_t gemId);
    void hangBeside(engine::Point inWorld, Side side);
};

}  // namespace zav
