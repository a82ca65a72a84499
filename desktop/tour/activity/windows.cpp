// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "activity/awards/AchievementData.h"
#include "activity/awards/AchievementLayer.h"
#include "activity/awards/StageRewardMainLayer.h"
#include "activity/centre/GameActivityLayer.h"
#include "activity/daily/PromotionRewardLayer.h"
#include "activity/events/FirstRechargeNewLayer.h"
#include "activity/events/RechargeGather.h"
#include "activity/events/Reward7Day.h"
#include "activity/helper/HelperData.h"
#include "activity/helper/HelperLayer.h"
#include "activity/helper/PuzzleLayer.h"
#include "activity/recharge/GiftsTipsLayer.h"
#include "activity/recharge/RechargeItemTips.h"
#include "activity/recharge/RechargeNewLayer.h"
#include "activity/recharge/RegisterActivationCode.h"
#include "core/script/ZavScript.h"

namespace desktop {

using namespace zav;
using engine::make;

namespace {

WindowEntry hub(std::string name, eHelpTabType tab)
{
    return {std::move(name), [tab] {
                auto window = make<HelperLayer>();
                window->show(tab);
                window->ask(tab);
                return window;
            }};
}

WindowEntry reward(std::string name, ePromotionType type)
{
    return {std::move(name), [type] { return make<PromotionRewardLayer>(type); }};
}

engine::Ref<engine::Node> achievements()
{
    AchievementData::SendAchieveAskData();
    return make<AchievementLayer>();
}

}  // namespace

WindowLists activityWindows()
{
    return {
        {"activity",
         {hub("helperHub", eHelpTabType::world),
          hub("guildActivities", eHelpTabType::guild),
          hub("promotion", eHelpTabType::promotion),
          hub("dailyTasks", eHelpTabType::dailyTasks),
          reward("salary", ePromotionType::salary),
          reward("arenaReward", ePromotionType::arenaReward),
          reward("touchGold", ePromotionType::touchGold),
          {"quiz", [] { return make<PuzzleLayer>(Question{.id = 1, .price = 5}); }}}},
        {"awards", {{"achievements", achievements}, window<StageRewardMainLayer>("levelUpAwards")}},
        {"centre",
         {window<GameActivityLayer>("activity centre"),
          {"centre's announcements", [] { return make<GameActivityLayer>(GameActivityLayer::announcements); }}}},
        {"events",
         {{"activity page", [] { return g_luaScript.getGameActivity(0, 1); }},
          window<FirstRechargeNewLayer>("first recharge"),
          window<RechargeGather>("accumulated recharge"),
          window<Reward7Day>("seven days")}},
        {"recharge",
         {window<RechargeNewLayer>("recharge"),
          {"VIP gifts", [] { return make<RechargeNewLayer>(RechargeTab::vipGifts); }},
          {"gift preview", [] { return make<GiftsTipsLayer>(1802u); }},
          {"possible drops",
           [] {
               return make<GiftsTipsLayer>(std::vector<uint32_t>{1002, 2302, 1802});
           }},
          {"partner picture", [] { return make<RechargePartnerTips>("partner14"); }},
          window<RegisterActivationCode>("gift card")}},
    };
}

}  // namespace desktop
