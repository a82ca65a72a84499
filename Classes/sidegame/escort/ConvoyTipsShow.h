#pragma once
// Who leads an escort, and what robbing it would bring. The next touch takes it away, and goes on unless it lies on the tip.
#include "Components/windows/PassingTip.h"

namespace zav {

struct PlayerConvoy;

class ConvoyTipsShow : public PassingTip {
public:
    explicit ConvoyTipsShow(const PlayerConvoy& escort);
};

}  // namespace zav
