#include "activity/recharge/RechargeNewLayer.h"

#include "Components/pictures/UIProgressCtrl.h"
#include "activity/activity.h"
#include "activity/recharge/RechargeDataProxy.h"
#include "activity/recharge/RechargeTabVIPPay.h"
#include "activity/recharge/RechargeTabVipRights.h"
#include "core/data/PlayerDataProxy.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kLevelNow = 2366, kToBecome = 2368, kBackToPay = 2369, kStillNeeded = 2370;

int levelNow() { return std::min<int>(hero().vipLevel, highestVipLevel()); }
int levelAimedAt() { return std::min(levelNow() + 1, highestVipLevel()); }

uint32_t goldStillNeeded()
{
    const uint32_t aim = goldForVipLevel(levelAimedAt());
    return aim - std::min(hero().rechargeGold, aim);
}

}  // namespace

void RechargeNewLayer::open(RechargeTab tab) { openOnce(tab); }

bool isRechargeOpen() { return RechargeNewLayer::live() != nullptr; }

RechargeNewLayer::RechargeNewLayer(RechargeTab tab)
{
    const auto isPayPage = [this] { return tab_ == RechargeTab::pay; };
    useSheet("actResLanguage");
    addTitle([=] { return getLanguageById(isPayPage() ? "充值" : "VIP特权"); });
    picture({kPanel.width / 2, 252}, "top_vip_bg");
    addProgress();
    pageButton(
        {420, 252}, [=] { return text(isPayPage() ? kPrivileges : kBackToPay); },
        [=, this] { setDisplay(isPayPage() ? RechargeTab::vipGifts : RechargeTab::pay); });
    content_ = put({3, 4}, make<Node>());
    setDisplay(tab);

    refreshOn(kRechargedGoldChanged);
}

void RechargeNewLayer::addProgress()
{
    auto* now = put({label({16, 263}, text(kLevelNow))->bounds().right() + 4, 263}, make<VipBadge>(levelNow()));
    auto* bar = put({120, 241}, make<UIProgressCtrl>(make<Sprite>(getUISpriteFrame("vip_progress_bg")),
                                                     make<Sprite>(getUISpriteFrame("vip_progress_icon"))));
    bar->HideBkSlot();

    auto* onward = put({240, 252}, make<Form>(Size{}));
    auto* needed = onward->label({0, 9}, "");
    auto* next = onward->put({onward->label({0, -9}, text(kToBecome))->bounds().right() + 4, -9}, make<VipBadge>(0, 0.8f));

    keepFresh([=] {
        now->show(levelNow());
        bar->setMaximumValue(goldForVipLevel(levelAimedAt()));
        bar->setValue(hero().rechargeGold);
        onward->setVisible(levelAimedAt() > levelNow());
        needed->setString(text(kStillNeeded, goldStillNeeded()));
        next->show(levelAimedAt());
    });
}

void RechargeNewLayer::setDisplay(RechargeTab tab)
{
    tab_ = tab;
    content_->removeAll();
    if (tab == RechargeTab::pay) {
        content_->add(make<RechargeTabVipRights>([this] { close(); }));
    } else {
        content_->add(make<RechargeTabVIPPay>(hero().vipLevel));
        if (RechargeDataProxy::getInstance()->boughtGifts().empty()) RechargeDataProxy::cmdBuyVipRightGiftsVec();
    }
    refresh();
}

}  // namespace zav
