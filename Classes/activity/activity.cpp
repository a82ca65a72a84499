#include "activity/activity.h"

#include "activity/awards/AchievementConfig.h"
#include "activity/daily/PromotionLayer.h"
#include "activity/daily/PromotionRewardLayer.h"

namespace zav {

void openArenaReward(engine::Node& parent)
{
    if (PromotionLayer::live() || PromotionRewardLayer::live()) return;
    parent.add(engine::make<PromotionRewardLayer>(ePromotionType::arenaReward), 100);
}

std::optional<std::string> achievementName(uint32_t id)
{
    const AchieveTemplate* row = g_AchievementConfig.GetAchieveTpl(id);
    return row ? std::optional(row->name) : std::nullopt;
}

}  // namespace zav
