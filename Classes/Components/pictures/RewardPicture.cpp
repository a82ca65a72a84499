#include "Components/pictures/RewardPicture.h"

#include "Components/pictures/playFrames.h"
#include "core/ui/UiHelpers.h"

namespace zav {

void RewardPicture::show(const RewardLook& look)
{
    stopAction(kPlayingFrames);
    setFile(look.icon.empty() ? "" : getIconSource(look.icon));
    const std::string sheet = look.frame.empty() ? look.model : "gamstone";  // the frames of gems lie there
    sheet_ = sheet.empty() ? nullptr : holdSheet(sheet);
    if (!look.frame.empty()) setFrame(getUISpriteFrame(look.frame));
    if (!look.model.empty()) playForever(this, SpriteFrameManager::getFightFrames(look.model), 0.1925f);
}

std::string_view plateOf(int quality)
{
    static constexpr const char* kPlates[] = {"green_vip_bg", "blue_vip_bg", "purple_vip_bg", "org_vip_bg", "org_vip_bg"};
    return quality >= 2 && quality <= 6 ? kPlates[quality - 2] : "normal_vip_bg";
}

}  // namespace zav
