#include "Components/pictures/UIHeadImage.h"

#include "core/ui/UiHelpers.h"

using namespace engine;

namespace zav {

UIHeadImage::UIHeadImage(Ref<Sprite> portrait, int quality)
{
    const int plate = quality >= 1 && quality <= 5 ? quality : 0;
    plate_ = add(make<UIImage2>(getUISpriteFrame("fightResultAvatar_" + std::to_string(plate))));
    dragging_ = add(make<UIImage2>(getUISpriteFrame("HeadImgDraggingBk")));
    dragging_->setVisible(false);
    portrait->setAnchor({0, 0});
    add(std::move(portrait));
    setSize(plate_->size());
}

void UIHeadImage::SetOpacity(uint8_t opacity)
{
    plate_->setOpacity(opacity);
    dragging_->setOpacity(opacity);
}

}  // namespace zav
