#pragma once
// A button that moves: frames that play for ever, and a still picture while it is pressed.
#include "Components/buttons/FixedMenus.h"
#include "core/ui/SpriteFrameManager.h"

namespace zav {

class UIAnimationMenu : public CCMyNormalMenu {  // as large as the still picture
public:
    using Tap = engine::MenuItem::Tap;
    UIAnimationMenu(const FrameList& frames, float secondsPerFrame, std::string_view pressedFrame, Tap onTap);

    void setExclMark(bool show) { mark_->setVisible(show); }
    engine::Size getMenuSize() const { return size(); }

private:
    engine::Sprite* mark_;
};

}  // namespace zav
