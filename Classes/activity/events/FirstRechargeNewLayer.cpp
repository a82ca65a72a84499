#include "activity/events/FirstRechargeNewLayer.h"

#include "Components/pictures/UIImage2.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Components/pictures/figures.h"
#include "activity/events/Activity.h"
#include "activity/events/ActivityConfig.h"
#include "activity/looks.h"
#include "activity/recharge/RechargeNewLayer.h"
#include "engine/scene/Director.h"

#include <ranges>

namespace zav {

using namespace engine;

namespace {
constexpr Point kButton{25, 32};  // from the middle of the panel's lower edge, as all places here
}  // namespace

FirstRechargeNewLayer::FirstRechargeNewLayer() : LiveWindow(0)
{
    useSheet("VipRights");
    useSheet("girl03");
    add(make<ColorLayer>(kBlack, 100));
    auto panel = make<UIImage2>(getUISource("fristRecharge_bg"));
    const float right = panel->size().width / 2, top = panel->size().height;
    setOrigin(director().center() + Point{30, -top / 2});
    put({-right, 0}, panel);
    put({-right - 22, top / 2 - 18}, blinkingFigure("girl03"));
    picture({-right + 38, top / 2 - 74}, g_ActivityConfigTpl.ifrebate ? "recharge_double_mark" : "fristRecharge_mark");
    pictureButton({right - 8, top - 8}, "closeNormal_vip_icon", "closePress_vip_icon", [this] { close(); })->setName("close");
    setgiftIcons(2 * right - 106);
    addButton();
}

void FirstRechargeNewLayer::setgiftIcons(float room)
{
    const ActRewards gift = g_ActivityConfigTpl.firstGift();
    const Node* row = put({kButton.x, 84}, rewardIcons(gift | std::views::values, 52, room));
    for (const Ref<Node>& icon : row->children()) rewardNames_.push_back(icon->name());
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
