#include "Components/windows/TouchPanel.h"

#include <algorithm>

namespace zav {

using namespace engine;

TouchPanel::TouchPanel(int priority, Claims claims, bool swallow) : claims_(claims)
{
    takeTouches(priority, swallow);
    if (claims == Claims::ownRect && swallow) setCovers(Covers::ownRect);
}

bool TouchPanel::AddTouchControl(TouchNode* control)
{
    if (std::ranges::find(controls_, control, &Control::get) != controls_.end()) return false;
    if (covers() != Covers::nothing) control->ignoreTouches();  // or it would hear a touch twice
    controls_.push_back(control);
    return true;
}

bool TouchPanel::touchBegan(const Touch& touch)
{
    bool claimed = claims_ == Claims::everything || (claims_ == Claims::ownRect && holds(touch.position));
    for (const Control& control : std::vector(controls_)) {  // a handler may change the list
        if (!control || !control->isShown() || !control->touchBegan(touch)) continue;
        taken_.push_back({touch.id, control});
        claimed = true;
    }
    return claimed;
}

void TouchPanel::touchMoved(const Touch& touch)
{
    for (const Control& control : takersOf(touch))
        if (control) control->touchMoved(touch);
}

void TouchPanel::touchEnded(const Touch& touch)
{
    for (const Control& control : letGo(touch))
        if (control) control->touchEnded(touch);
}

void TouchPanel::touchCancelled(const Touch& touch)
{
    for (const Control& control : letGo(touch))
        if (control) control->touchCancelled(touch);
}

void TouchPanel::endNow(const Touch& touch, TouchNode* control)
{
    const auto isMeant = [&](const Taken& taken) { return taken.touch == touch.id && taken.control == control; };
    if (std::erase_if(taken_, isMeant) > 0) control->touchEnded(touch);
}

std::vector<TouchPanel::Control> TouchPanel::takersOf(const Touch& touch) const
{
    std::vector<Control> takers;
    for (const Taken& taken : taken_)
        if (taken.touch == touch.id) takers.push_back(taken.control);
    return takers;
}

std::vector<TouchPanel::Control> TouchPanel::letGo(const Touch& touch)
{
    auto takers = takersOf(touch);
    std::erase_if(taken_, [&](const Taken& taken) { return taken.touch == touch.id; });
    return takers;
}

}  // namespace zav
