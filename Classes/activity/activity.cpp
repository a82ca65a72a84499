#include "activity/activity.h"

#include "activity/awards/AchievementConfig.h"
#include "activity/daily/PromotionLayer.h"
#include "activity/daily/PromotionRewardLayer.h"
#include "activity/helper/HelperData.h"

namespace zav {

bool hasTurnsLeft(GuildActivity activity)
{
    const ACTIVITY_INFO today = g_HelperData.getWorldActivityDetial(activity);
    return today.count < today.limit;
}

void openArenaReward(engine::Node& parent)
{
    if (PromotionLayer::live() || PromotionRewardLayer::live()) return;
    parent.add(engine::make<PromotionRewardLayer>(ePromotionType::arenaReward), 100);
}

void askForDailyWelfare() { g_HelperData.CmdDailyWelfare(); }

std::optional<std::string> achievementName(uint32_t id)
{
    const AchieveTemplate* row = g_AchievementConfig.GetAchieveTpl(id);
    return row ? std::optional(row->name) : std::nullopt;
}

}  // namespace zav
