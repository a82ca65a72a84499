#include "Components/buttons/UIButton2.h"

#include "Components/pictures/ShaderSprite.h"
#include "core/ui/UiHelpers.h"

using namespace engine;

namespace zav {

UIButton2::UIButton2(std::string_view normalFrame, std::string_view pressedFrame, Tap onTap)
    : UIButton2(make<Sprite>(getUISpriteFrame(normalFrame)), make<Sprite>(getUISpriteFrame(pressedFrame)),
                make<GraySprite>(getUISpriteFrame(pressedFrame)), std::move(onTap))
{
}

UIButton2::UIButton2(Ref<Node> normal, Ref<Node> pressed, Ref<Node> disabled, Tap onTap)
{
    auto item = make<MenuItem>(std::move(normal), std::move(pressed), std::move(disabled), std::move(onTap));
    item->setAnchor({0, 0});
    item_ = item.get();
    setSize(item->size());
    menu_ = add(make<CCMyNormalMenu>(item));
    caption_ = add(make<BitmapLabel>("", "Fonts/torvik.fnt"), size().center(), 1);
}

void UIButton2::SetText(const std::string& text)
{
    caption_->setText(text);
    caption_->setPosition(item_->size().center());
}

}  // namespace zav
