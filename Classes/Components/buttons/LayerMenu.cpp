#include "Components/buttons/LayerMenu.h"

#include <cmath>

using namespace engine;

namespace zav {

namespace {
constexpr float kMoved = 10, kTapEnds = 15;  // points from where the finger went down
}

bool LayerMenu::touchBegan(const Touch& touch)
{
    moved_ = false;
    const bool limited = touchRect_.size.width > 0 && touchRect_.size.height > 0;
    return (!limited || touchRect_.contains(touch.position)) && Menu::touchBegan(touch);
}

void LayerMenu::touchMoved(const Touch& touch)
{
    if (distance(touch.start, touch.position) > kMoved) moved_ = true;
    Menu::touchMoved(touch);
}

void LayerMenu::touchEnded(const Touch& touch)
{
    if (!moved_ && distance(touch.start, touch.position) < kTapEnds)
        Menu::touchEnded(touch);
    else
        touchCancelled(touch);
}

void LayerMenu2::setScrollView(ScrollView* view, Node* cell)
{
    view_ = view;
    cell_ = cell;
}

bool LayerMenu2::isCellInView() const
{
    const auto shows = [](float cell, float offset, float view) {
        return cell >= std::abs(offset) && cell <= std::abs(offset) + view;
    };
    const Point at = cell_->position(), offset = view_->offset();
    switch (view_->direction()) {
        case Scroll::horizontal:
            return shows(at.x, offset.x, view_->viewSize().width);
        case Scroll::vertical:
            return shows(at.y, offset.y, view_->viewSize().height);
        case Scroll::both:
            break;
    }
    return true;
}

bool LayerMenu2::touchBegan(const Touch& touch)
{
    moved_ = false;
    return (!isOnCell() || isCellInView()) && Menu::touchBegan(touch);
}

void LayerMenu2::touchMoved(const Touch& touch)
{
    if (!isOnCell()) return Menu::touchMoved(touch);
    if (distance(touch.start, touch.position) <= kMoved) return;
    moved_ = true;
    press(nullptr);
}

void LayerMenu2::touchEnded(const Touch& touch)
{
    if (moved_)
        touchCancelled(touch);
    else
        Menu::touchEnded(touch);
}

}  // namespace zav
