#pragma once
// Who leads an escort, and what robbing it would bring. The next touch takes it away, and goes on unless it lies on the tip.
#include "Components/windows/TouchPanel.h"

namespace zav {

struct PlayerConvoy;

class ConvoyTipsShow : public TouchPanel {
public:
    explicit ConvoyTipsShow(const PlayerConvoy& escort);

    bool touchBegan(const engine::Touch&) override;
};

}  // namespace zav
