#include "activity/events/FirstRechargeNewLayer.h"

#include "Components/pictures/UIImage2.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Components/pictures/figures.h"
#include "activity/events/Activity.h"
#include "activity/events/ActivityConfig.h"
#include "activity/looks.h"
#include "activity/recharge/RechargeNewLayer.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

namespace {
constexpr Size kPanel{330, 220};
constexpr Point kButton{190, 32};
}  // namespace

FirstRechargeNewLayer::FirstRechargeNewLayer() : LiveWindow(0)
{
    useSheet("VipRights");
    useSheet("girl03");
    add(make<ColorLayer>(kBlack, 100));
    setOrigin(director().center() - kPanel.center() + Point{30, 0});
    put({0, 0}, make<UIImage2>(getUISource("fristRecharge_bg")));
    put({-22, 92}, blinkingFigure("girl03"));
    picture({38, 36}, g_ActivityConfigTpl.ifrebate ? "recharge_double_mark" : "fristRecharge_mark");
    pictureButton({kPanel.width - 8, kPanel.height - 8}, "closeNormal_vip_icon", "closePress_vip_icon", [this] {
        close();
    })->setName("close");
    setgiftIcons();
    addButton();
}

void FirstRechargeNewLayer::setgiftIcons()
{
    constexpr float kStep = 52;
    const ActRewards gift = g_ActivityConfigTpl.firstGift();
    float x = kButton.x - kStep * float(gift.size() + 1) / 2;
    for (const auto& [id, reward] : gift) rewardNames_.push_back(put({x += kStep, 84}, make<UIRewardItemNode>(reward))->name());
}

void FirstRechargeNewLayer::addButton()
{
    if (!Activity::CanReceiveFirstCashReward()) {
        const auto goRecharge = [this] {
            close();
            RechargeNewLayer::open();
        };
        button(kButton, text(kGoRecharge), goRecharge, {.style = ButtonStyle::vip});
        return;
    }
    const auto isDue = [] { return !g_Activity.firstCashRewardReceived(); };
    auto* claim = button(kButton, "", Activity::CmdReceiveFirstCashReward,
                         {.style = ButtonStyle::vip, .enabledIf = isDue, .waitsFor = Activity::kClaimFirstGift});
    keepFresh([=] { claim->setLabel(text(isDue() ? kClaim : kClaimed)); });
    observe(this, kFirstGiftClaimed, [=, this] {
        floatRewards(*claim->parent(), kButton, rewardNames_);
        refresh();
    });
}

}  // namespace zav
