#pragma once
// Radio buttons: of one group at most one is chosen.
//
//     auto payment = std::make_shared<RadioGroup>([this](int value) { payment_ = value; });
//     add(make<UIRadioButton>(text(12098, gold), payment, 0), {117, 60});
//     add(make<UIRadioButton>(text(12099, silver), payment, 1), {259, 60})->SetSel(true);
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"

#include <functional>
#include <memory>
#include <string>

namespace zav {

class UIRadioButton;

class RadioGroup {
public:
    // onChoice hears the value of the button that was tapped, not what the code chooses.
    explicit RadioGroup(std::function<void(int value)> onChoice = {}) : onChoice_(std::move(onChoice)) {}

private:
    friend class UIRadioButton;
    std::function<void(int)> onChoice_;
    engine::Weak<UIRadioButton> chosen_;
};

class UIRadioButton : public engine::TouchNode {
public:
    UIRadioButton(const std::string& caption, std::shared_ptr<RadioGroup> group, int value = 0);

    void SetSel(bool selected);
    bool GetSel() const { return group_->chosen_ == this; }

    bool touchBegan(const engine::Touch&) override;

private:
    std::shared_ptr<RadioGroup> group_;
    int value_;
    engine::Sprite* mark_;
};

}  // namespace zav
