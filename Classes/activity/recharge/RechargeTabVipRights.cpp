#include "activity/recharge/RechargeTabVipRights.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "activity/centre/GameActivityLayer.h"
#include "activity/events/Activity.h"
#include "activity/events/ActivityConfig.h"
#include "activity/looks.h"
#include "activity/recharge/RechargeDataProxy.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/draw/Sprite.h"
#include "login/account/PlatformManager.h"

#include <algorithm>
#include <cmath>

namespace zav {

using namespace engine;

namespace {

constexpr int kGold = 2373;
constexpr int kListGrowsLive = 8, kPaysDollars = 9, kPaysTaiwanDollars = 120;  // channels
constexpr Size kPage{464, 218}, kList{319, 218};
constexpr size_t kColumns = 3;

std::vector<const PayVIPVO*> offersNow() { return RechargeDataProxy::getInstance()->getAllPayInfos(hero().vipLevel); }

class RechargeVipItems : public Form {
public:
    explicit RechargeVipItems(const PayVIPVO& offer) : Form(make<Sprite>(getUISpriteFrame("icon_vip_bg"))->size())
    {
        const Point middle = size().center(), pay{middle.x, 19};
        picture(middle, "icon_vip_bg");
        label({middle.x, size().height - 13}, text(kGold, offer.gold), kCentredText);
        picture(middle + Point{0, 6}, offer.iconid);
        pictureButton(pay, "buy_vip_icon", "buy_vip_icon2", [level = offer.level] {
            RechargeDataProxy::getInstance()->payFor(level);
        })->setName(formatText("pay%d", offer.level));
        bitmapLabel(pay, RechargeTabVipRights::priceText(offer.payfor, PlatformManager::gamePlatform), "torvik");
    }
};

}  // namespace

std::string RechargeTabVipRights::priceText(float price, int channel)
{
    const char* unit = channel == kPaysDollars ? "$" : channel == kPaysTaiwanDollars ? "NT$" : "￥";
    return formatText(price == std::floor(price) ? "%.0f%s" : "%.2f%s", price, unit);
}

RechargeTabVipRights::RechargeTabVipRights(std::function<void()> closeWindow) : Form(kPage)
{
    box({{}, kPage}, "vip_bg");
    const bool hasFirstGift = g_Activity.firstCashRewardReceived();
    const char* banner = hasFirstGift ? "vip_huodong" : g_ActivityConfigTpl.ifrebate ? "announce_vip_bg_2" : "announce_vip_bg";
    const Size bannerSize = make<Sprite>(getUISpriteFrame(banner))->size();
    if (hasFirstGift) {
        pictureButton(bannerSize.center(), banner, "", [closeWindow = std::move(closeWindow)] {
            if (!GameActivityLayer::live()) g_Activity.openPage();
            closeWindow();
        });
    } else {
        picture(bannerSize.center(), banner);
        setFirstRechargeIcons(bannerSize);
    }
    list_ = put({bannerSize.width + 3, 0}, make<RowList>(kList));
    setDisplay();
    if (PlatformManager::gamePlatform == kListGrowsLive)
        observe(this, kVipLevelChanged, [this] { vipLevelChanged_callBack(); });
}

// Two in a column, from below. More than two columns are drawn smaller.
void RechargeTabVipRights::setFirstRechargeIcons(Size banner)
{
    constexpr float kStep = 48;
    const ActRewards gift = g_ActivityConfigTpl.firstGift();
    auto* grid = put(banner.center() - Point{0, kStep / 2}, make<Node>());
    grid->setSize({kStep * float(std::max<size_t>(2, (gift.size() + 1) / 2)), 2 * kStep});
    grid->setAnchor(kCentred);
    shrinkToWidth(*grid, banner.width - 10);
    int k = 0;
    for (const auto& [id, reward] : gift) {
        grid->add(make<UIRewardItemNode>(reward), {(float(k / 2) + 0.5f) * kStep, (float(k % 2) + 0.5f) * kStep});
        ++k;
    }
}

// New pay levels come last: the list shows its end.
void RechargeTabVipRights::vipLevelChanged_callBack()
{
    if (offersNow().size() <= shown_) return;
    setDisplay();
    list_->scrollToBottom();
}

void RechargeTabVipRights::setDisplay()
{
    list_->clear();
    const auto offers = offersNow();
    shown_ = offers.size();
    Node* row = nullptr;
    for (size_t i = 0; i < offers.size(); ++i) {
        auto cell = make<RechargeVipItems>(*offers[i]);
        if (i % kColumns == 0) row = list_->addRow(make<Form>(Size{kList.width, cell->size().height}));
        row->add(cell, {float(i % kColumns) * cell->size().width, 0});
    }
}

}  // namespace zav
