#include "map/dungeons/RewardItemIcon.h"

#include "core/ui/UiHelpers.h"

namespace zav {

using namespace engine;

RewardItemIcon::RewardItemIcon()
{
    setSize({33, 33});
    add(make<NineSlice>(getUISpriteFrame("ItemSlot"), size()));
    picture_ = add(make<UIImage2>(), {-1, 1});
    picture_->setAnchor(kCentred);
    picture_->setScale(0.84375f);
}

}  // namespace zav
