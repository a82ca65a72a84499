#pragma once
// A gem's name and description, hanging from the point that was touched. It goes with the next touch, and lets that through.
#include "Components/windows/TouchPanel.h"

namespace zav {

class GemstoneTips : public TouchPanel {
public:
    explicit GemstoneTips(uint32_t gemId);
    // Beyond `opensLeftFrom`, an x of the parent, it hangs to the left of the point.
    static void show(engine::Node& parent, engine::Point inWorld, uint32_t gemId, float opensLeftFrom = 380);

    bool touchBegan(const engine::Touch&) override;
};

}  // namespace zav
