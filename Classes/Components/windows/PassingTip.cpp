#include "Components/windows/PassingTip.h"

#include "Components/pictures/DrawnShapes.h"

namespace zav {

using namespace engine;

PassingTip::PassingTip(int priority)
{
    constexpr int kOverAll = 255;
    takeTouches(priority, false);
    setZ(kOverAll);
}

bool PassingTip::touchBegan(const Touch&)
{
    removeSelf();
    return false;
}

void PassingTip::addRule(float y) { put({5, y}, make<Line>(1.f, size().width - 10, Color{161, 140, 110})); }
void PassingTip::addBackground() { box({{}, size()}, "TipsBk")->setZ(-1); }

}  // namespace zav
