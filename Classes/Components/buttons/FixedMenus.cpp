#include "Components/buttons/FixedMenus.h"

#include "core/ui/UiHelpers.h"

using namespace engine;

namespace zav {

void CCMyNormalMenu::SetText(const std::string& text)
{
    if (text_) return text_->setString(text);
    text_ = add(make<ShaderLabelFX>(text), 1);
    text_->setAnchor({0, 0});
    text_->setPosition(size().center() - text_->size().center());
}

void CCMyNormalMenuIntrest::setExclMark(bool show)
{
    if (!mark_) {
        mark_ = add(make<Sprite>(getUISpriteFrame("intrestMark")), 1);
        mark_->setAnchor({0, 1});
        mark_->setPosition(-mark_->size().width, mark_->size().height);
    }
    mark_->setVisible(show);
}

}  // namespace zav
