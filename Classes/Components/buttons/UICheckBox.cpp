#include "Components/buttons/UICheckBox.h"

#include "core/ui/UiHelpers.h"
#include "engine/base/Notifications.h"
#include "engine/draw/Sprite.h"

namespace zav {

using namespace engine;

CheckBox::CheckBox(const std::string& caption, const char* unchecked, const char* checked, Point labelPlace)
    : unchecked_(make<Sprite>(getUISpriteFrame(unchecked))), checked_(make<Sprite>(getUISpriteFrame(checked)))
{
    auto item = make<MenuItem>(unchecked_, nullptr, nullptr, [this] { tapped(); });
    item_ = item.get();
    menu_ = add(make<CCMyNormalMenu>(item));
    label_ = add(make<ShaderLabelFX>(caption), labelPlace);
    label_->setAnchor({0, 0.5f});
    setSize({labelPlace.x + label_->size().width, menu_->size().height});
}

void CheckBox::setSelected(bool selected, bool notify)
{
    if (selected == selected_) return;
    selected_ = selected;
    item_->setPictures(selected ? checked_ : unchecked_);
    if (notify) post(kCheckBoxChanged, *this);
}

UICheckBox2::UICheckBox2(const std::string& caption, std::function<void(bool)> onTap)
    : CheckBox(caption, "checkbox_normal", "checkbox_selected", {13, 0}), onTap_(std::move(onTap))
{
}

void UICheckBox2::tapped()
{
    CheckBox::tapped();
    if (onTap_) onTap_(getSelected());
}

UICheckBox3::UICheckBox3(const std::string& caption) : CheckBox(caption, "UI_CheckBtn_normal", "UI_CheckBtn_selected", {10, 0})
{
    label_->setStringSize({105, 0});
    label_->setColor(getLabelColorByType(kBrownText));
}

}  // namespace zav
