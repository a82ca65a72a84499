#pragma once
// What one seal of a level yields, without any bonus. Its place is its lower left corner.
#include "Components/windows/PassingTip.h"
#include "sidegame/forbidden/ForbiddanceData.h"

namespace zav {

class CatTips : public PassingTip {
public:
    static constexpr engine::Size kSize{100, 80};
    CatTips(SealKind kind, int level);
};

std::string incomeHeading(SealKind kind);

}  // namespace zav
