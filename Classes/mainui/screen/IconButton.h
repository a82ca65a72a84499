#pragma once
// One button of the main screen: picture, caption and "!". Its place is its middle. Without a tap it is only a picture.
#include "core/ui/HeldSheet.h"
#include "engine/ui/Menu.h"
#include "mainui/screen/MainButton.h"

namespace zav {

class IconButton : public engine::Node {
public:
    using Tap = std::function<void(MainButton)>;
    explicit IconButton(MainButton which, const Tap& onTap = {});

    const MainButton which;

    void setLit(bool isLit);  // it keeps its pressed look
    void setExclMark(bool isShown) { mark_->setVisible(isShown); }
    bool hasExclMark() const { return mark_->isVisible(); }
    void setBlinking(bool blinks);
    bool isBlinking() const { return isBlinking_; }

private:
    engine::Ref<engine::Menu> makeMenu(std::function<void()> onTap);

    HeldSheet sheet_;
    engine::Node* face_;  // blinks, while the whole may fade with the menu
    engine::Sprite *normal_ = nullptr, *mark_;
    bool isBlinking_ = false;
};

}  // namespace zav
