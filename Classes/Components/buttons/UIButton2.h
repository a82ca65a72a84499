#pragma once
// A button of two pictures, with a caption over them.
#include "Components/buttons/FixedMenus.h"

namespace zav {

class UIButton2 : public engine::Node {
public:
    using Tap = engine::MenuItem::Tap;
    // Frames of the interface's sheets. Disabled it shows the pressed one in grey.
    UIButton2(std::string_view normalFrame, std::string_view pressedFrame, Tap onTap = {});
    UIButton2(engine::Ref<engine::Node> normal, engine::Ref<engine::Node> pressed, engine::Ref<engine::Node> disabled,
              Tap onTap = {});

    engine::MenuItem& item() const { return *item_; }  // for tag and enabling
    CCMyNormalMenu& menu() const { return *menu_; }
    void SetText(const std::string& text);
    void SetTextColor(engine::Color color) { caption_->setColor(color); }

private:
    engine::MenuItem* item_;
    CCMyNormalMenu* menu_;
    engine::BitmapLabel* caption_;
};

}  // namespace zav
