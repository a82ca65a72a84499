#include "activity/events/RechargeGather.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "activity/events/Activity.h"
#include "activity/events/ActivityConfig.h"
#include "activity/looks.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "engine/base/Scheduler.h"
#include "items/bag/UIGiftOpenResult.h"

#include <ranges>

namespace zav {

using namespace engine;

namespace {

constexpr int kRecharged = 2356, kTierPay = 2358, kTimeLeft = 51003;
constexpr float kBannerY = 257, kLineY = 213;
constexpr Size kRow{453, 56};
const Rect kList{8.5f, 6, 453, 189};

class RechargeGatherList : public Form {
public:
    explicit RechargeGatherList(const ActAccumulateCashTpl& tier) : Form(kRow)
    {
        constexpr float kY = kRow.height / 2;
        box({10, 6, 86, 44}, "recharge_price_bg");
        label({53, kY}, text(kTierPay, tier.pay), {.fontSize = 12, .anchor = kCentred})->setAlign(Align::center);
        auto* claim = button({kRow.width - 45, kY}, text(kClaim),
                             [id = tier.id] { Activity::CmdReceiveAccumulateCashReward(uint8_t(id)); },
                             {.style = ButtonStyle::vip,
                              .enabledIf = [id = tier.id] { return Activity::CanReceiveAccumulateCashReward(id); },
                              .waitsFor = Activity::kClaimTier});
        claim->setName(formatText("claim%u", tier.id));
        constexpr float kLeft = 103;
        put({kLeft, kY}, rewardIcons(tier.rewards | std::views::values, 50, claim->bounds().left() - kLeft))
            ->setAnchor({0, 0.5f});
        picture({kRow.width / 2, 1}, "dividingLine2")->setScale(2.3f, 0.7f);
        refreshOn(kTierReached);
    }
};

}  // namespace

RechargeGather::RechargeGather()
{
    addTitle([] { return getLanguageById("累充好礼"); });
    addTimeLeft();
    addRechargeLine();
    pageButton(
        {58, kLineY}, [] { return text(kPrivileges); }, [this] { goTo(RechargeTab::vipGifts); });
    pageButton(
        {kPanel.width - 58, kLineY}, [] { return text(kGoRecharge); }, [this] { goTo(RechargeTab::pay); });
    box(kList, "bgPanel_C2");
    list_ = put(kList.origin + Point{0, 2}, make<RowList>(Size{kRow.width, kList.size.height - 4}));
    refreshRechargeGatherList();

    refreshOn(kTierReached);
    observe<int>(this, kTierClaimed, [this](auto tier) { onClaimed(uint32_t(tier)); });
}

// Whole days, and on the last one a clock.
void RechargeGather::addTimeLeft()
{
    constexpr float kMiddle = kPanel.width / 2;
    picture({kMiddle, kBannerY}, "top_gather_bg");
    bitmapLabel({kMiddle - 10, kBannerY}, text(kTimeLeft), "btnFnt")->setAnchor({1, 0.5f});
    auto* day = picture({kMiddle + 64, kBannerY}, "gather_day");
    auto* digits = bitmapLabel({kMiddle + 55, kBannerY}, "", "rush_digit");
    digits->setScale(0.8f);
    const auto setTime = [=](float) {
        const unsigned left = g_Activity.state().rebateEnd.left();
        day->setVisible(left >= kSecondsADay);
        digits->setText(left >= kSecondsADay ? toString64(left / kSecondsADay) : Util::getCountdownTimeStr(left, true));
        digits->setAnchor({left >= kSecondsADay ? 1 : 0.5f, 0.5f});
    };
    setTime(0);
    every(this, 0.1f, "time left", setTime);
}

void RechargeGather::addRechargeLine()
{
    const Rect plate = picture({kPanel.width / 2 + 22, kLineY}, "recharge_price_now_bg")->bounds();
    label({plate.left() - 3, kLineY}, text(kRecharged), {.color = kCreamText, .fontSize = 12, .anchor = {1, 0.5f}});
    label(plate.center(), [] { return toString64(hero().accumulateRecharge); },
          {.color = kYellowText, .fontSize = 12, .anchor = kCentred});
    label({plate.right() + 3, kLineY}, text(kGoldName), {.color = kCreamText, .fontSize = 12});
}

void RechargeGather::refreshRechargeGatherList()
{
    list_->clear();
    for (const auto& [id, tier] : g_ActivityConfigTpl.tiers)
        if (!g_Activity.hasClaimed(id) || !Activity::CanReceiveAccumulateCashReward(id))
            list_->addRow(make<RechargeGatherList>(tier));
}

void RechargeGather::onClaimed(uint32_t tier)
{
    refreshRechargeGatherList();
    std::vector<std::string> names;
    if (const ActAccumulateCashTpl* row = g_ActivityConfigTpl.GetActAccumulateTpl(tier))
        for (const auto& [id, reward] : row->rewards) names.push_back(reward.name);
    add(make<UIGiftOpenResult>(names));
}

void RechargeGather::goTo(RechargeTab tab)
{
    close();
    RechargeNewLayer::open(tab);
}

}  // namespace zav
