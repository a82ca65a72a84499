#include "Components/buttons/UIRadioButton.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"

namespace zav {

using namespace engine;

UIRadioButton::UIRadioButton(const std::string& caption, std::shared_ptr<RadioGroup> group, int value)
    : group_(std::move(group)), value_(value)
{
    auto* circle = add(make<Sprite>(getUISpriteFrame("RadioBtnBk")));
    mark_ = add(make<Sprite>(getUISpriteFrame("RadioBtnSel")));
    mark_->setVisible(false);
    const Size size = circle->size();
    for (Sprite* sprite : {circle, mark_}) sprite->setPosition(size.center());

    auto* label = add(make<ShaderLabelFX>(caption, 12.f), {size.width + 2, size.height / 2}, 1);
    label->setAnchor({0, 0.5f});
    setSize({size.width + 2 + label->size().width, size.height});
    takeTouches(0);
}

void UIRadioButton::SetSel(bool selected)
{
    if (UIRadioButton* chosen = group_->chosen_.get(); chosen && (selected || chosen == this)) {
        chosen->mark_->setVisible(false);
        group_->chosen_ = nullptr;
    }
    if (!selected) return;
    mark_->setVisible(true);
    group_->chosen_ = this;
}

bool UIRadioButton::touchBegan(const Touch& touch)
{
    if (!holds(touch.position)) return false;
    SetSel(true);
    if (const auto onChoice = group_->onChoice_) onChoice(value_);
    return true;
}

}  // namespace zav
