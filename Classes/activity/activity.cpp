#include "activity/activity.h"

#include "activity/awards/AchievementConfig.h"
#include "activity/daily/PromotionLayer.h"
#include "activity/daily/PromotionRewardLayer.h"
#include "activity/helper/HelperLayer.h"

namespace zav {

void openHelperHub(int newModule)
{
    g_HelperData.setMTenum(newModule);
    g_HelperData.CmdLittleAssistBaseInfo(eHelpTabType::world);
}

void closeHelperHub() { HelperLayer::closeLayer(); }
bool isPromotionOpen() { return PromotionLayer::live() != nullptr; }
void refreshDailyWelfare() { g_HelperData.CmdDailyWelfare(); }

void openArenaReward(engine::Node& parent)
{
    if (!PromotionRewardLayer::live()) parent.add(engine::make<PromotionRewardLayer>(ePromotionType::arenaReward), 100);
}

void closeArenaReward()
{
    if (auto* window = PromotionRewardLayer::live()) window->removeSelf();
}

std::optional<std::string> achievementName(uint32_t id)
{
    const AchieveTemplate* row = g_AchievementConfig.GetAchieveTpl(id);
    return row ? std::optional(row->name) : std::nullopt;
}

}  // namespace zav
