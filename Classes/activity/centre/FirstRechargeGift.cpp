#include "activity/centre/FirstRechargeGift.h"

#include "activity/events/Activity.h"
#include "activity/looks.h"

#include <iterator>

namespace zav {

using namespace engine;

static std::string lastDescription()
{
    const auto& rows = g_ActivityConfigTpl.firstCash;
    return rows.empty() ? "" : std::prev(rows.end())->second.describe;
}

FirstRechargeGift::FirstRechargeGift()
    : GiftCard("爱的第一次！", lastDescription()), hasRecharged_(Activity::CanReceiveFirstCashReward())
{
    addHost("girl01", 40);
    picture(kRechargeButton + Point{-66, 6}, "doublegoldIcon");
    inkLabel(*this, kRechargeButton + Point{-66, -13}, getLanguageById("双倍金币"), {.fontSize = 9, .anchor = kCentred});
    addGift(g_ActivityConfigTpl.firstGift(), {RewardType::gold, RewardType::silver, RewardType::item, RewardType::energy});
    addClaimButton(
        Activity::CmdReceiveFirstCashReward, Activity::kClaimFirstGift, [this] { return hasRecharged_; },
        [] { return g_Activity.firstCashRewardReceived(); });

    refreshOn(kFirstGiftClaimed);
    observe(this, kFirstRechargeMade, [this] {
        hasRecharged_ = true;
        refresh();
    });
}

}  // namespace zav
