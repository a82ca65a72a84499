#pragma once
// The text button of every panel, in ten skins. As wide as its caption needs; a selected one behaves like a pressed tab.
//
//     auto* ok = add(make<UIButton3>(text(1020), ButtonStyle::strong, [this] { confirm(); }), {60, 20});
#include "engine/draw/Label.h"
#include "engine/ui/Button.h"

#include <string>

namespace zav {

enum class ButtonStyle : uint8_t {  // their numbers: ButtonStyle(3) is tip
    strong,                         // 0
    plain,
    small,
    tip,
    quit,
    attendance,  // 5
    tab,
    login,
    vip,
    achievement,
};

class UIButton3 : public engine::Button {
public:
    explicit UIButton3(const std::string& caption, ButtonStyle style = ButtonStyle::strong, Tap onTap = {},
                       int priority = kPriority);

    void setLabel(const std::string& caption);
    void setButtonSelected(bool selected);  // keeps the pressed look and takes taps without an answer
    void setExclMark(bool show);            // the "!" at its corner
    void Hide();                            // also disables it
    void Show();

    // The normal look always; the caption or else the three other looks.
    void setScale(float scale, bool caption);
    // All four looks, and the caption if asked.
    void setScaleX(float scale, bool caption);
    void setScaleY(float scale, bool caption);
    using Button::setScale;

    void setHighlighted(bool highlighted) override { Button::setHighlighted(highlighted || isSelected()); }

private:
    void fitCaption();

    float normalWidth_ = 0, normalHeight_ = 0, pressedHeight_ = 0;
    engine::Sprite* mark_;
};

// The same among the controls of a window that are asked at its own priority.
class UIMyNormalButton3 : public UIButton3 {
public:
    explicit UIMyNormalButton3(const std::string& caption, ButtonStyle style = ButtonStyle::strong, Tap onTap = {})
        : UIButton3(caption, style, std::move(onTap), 0)
    {
    }
    uint64_t value = 0;  // whatever its owner wants to find again in the handler
};

}  // namespace zav
