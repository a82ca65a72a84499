#include "Components/windows/HangingTip.h"

#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

// Before the buttons, but after the guide's mask: a touch that it holds back must not close the tip that it points at.
HangingTip::HangingTip(ClosedFrom closedFrom) : closedFrom_(closedFrom) { takeTouches(UIButton3::kPriority - 1, false); }

void HangingTip::hangFrom(Point world)
{
    upperLeft_ = world;
    if (isRunning()) place();
}

void HangingTip::onEnter()
{
    Form::onEnter();
    place();
}

void HangingTip::place()
{
    const Size screen = director().size();
    const Point corner{std::max(std::min(upperLeft_.x, screen.width - size().width), 0.f),
                       std::max(std::min(upperLeft_.y, screen.height) - size().height, 0.f)};
    setPosition(parent()->fromWorld(corner));
}

bool HangingTip::touchBegan(const Touch& touch)
{
    if (closedFrom_ == ClosedFrom::anywhere || !holds(touch.position)) close();
    return false;
}

}  // namespace zav
