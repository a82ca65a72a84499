#include "Components/pictures/RewardPicture.h"

#include "Components/pictures/playFrames.h"
#include "core/ui/UiHelpers.h"

namespace zav {

void RewardPicture::show(const RewardLook& look)
{
    stopAction(kPlayingFrames);
    setFile(look.icon.empty() ? "" : getIconSource(look.icon));
    if (!look.frame.empty()) setFrame(getUISpriteFrame(look.frame));
    sheet_ = look.model.empty() ? nullptr : holdSheet(look.model);
    if (sheet_) playForever(this, SpriteFrameManager::getFightFrames(look.model), 0.1925f);
}

std::string_view plateOf(int quality)
{
    static constexpr const char* kPlates[] = {"green_vip_bg", "blue_vip_bg", "purple_vip_bg", "org_vip_bg", "org_vip_bg"};
    return quality >= 2 && quality <= 6 ? kPlates[quality - 2] : "normal_vip_bg";
}

}  // namespace zav
