#include "fight/guildboss/RFAuctionItem.h"

#include "Components/questions/Alert.h"
#include "activity/activity.h"
#include "engine/base/Log.h"
#include "items/bag/ItemTemplateMgr.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPriceNow = 12611, kAfterPrice = 12612, kNextPrice = 12613, kBid = 12614;
constexpr int kTooLittleContribution = 90002080, kLeadsAlready = 90002081;
constexpr Point kTipOffset{65, 60};

std::string frameOfType(ITEM_TYPE type)
{
    return formatText("rfItemBG%d.png", int(type) >= 1 && int(type) <= 4 ? int(type) + 1 : 1);
}

}  // namespace

RFAuctionItem::RFAuctionItem(uint8_t index, Node& window) : index_(index)
{
    setSize(layOut("UIStudio/RebronAuctionItem_Family.json").size());
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(entry().itemId);
    if (!item) {
        log("绘制奖励物品有问题, tag = %d", int(index));
        setVisible(false);
        return;
    }
    label("pnlTitle", item->name, kCentredText);
    addPicture(*item, window);
    addPrices();
    auto* bid = button("pnlBtnAuction", text(kBid), [this] { auctionCallBack(); },
                       {.enabledIf = [this] { return entry().bidFlag == 0; }, .waitsFor = RFData::kBid});
    bid->setName(formatText("bid%d", index));
    refreshOn(kGuildAuctionChanged);
}

void RFAuctionItem::addPicture(const ItemTemplate& item, Node& window)
{
    widget("m_imgReward").setPicture(getIconSource(item.iconid));
    Widget& frame = widgetTap("m_btnReward", [&item, &window](Widget& tapped) {
        if (item.type == ITEM_TYPE::package) return showGiftContents(item.id);
        const Point at = window.fromWorld(tapped.toWorld(tapped.size().center())) + kTipOffset;
        showTextTip(window, at, item.name, item.commenttext, item.quality);
    });
    frame.setPicture(frameOfType(item.type));
}

void RFAuctionItem::addPrices()
{
    auto* before = label("pnlNowPrice", text(kPriceNow));
    auto* price = label("pnlNowPrice", "");
    auto* after = label("pnlNowPrice", text(kAfterPrice));
    keepFresh([=, this] {
        if (price->text() != std::to_string(entry().price)) rest();  // a tap would pay more than he has seen
        price->setText(std::to_string(entry().price));
        price->setColor(getLabelColorByType(entry().bidFlag ? kGreenText : kWhiteText));
        price->setPosition(before->bounds().right(), price->position().y);
        after->setPosition(price->bounds().right(), after->position().y);
    });
    label("pnlNextPrice", [this] { return text(kNextPrice, entry().nextPrice); });
}

void RFAuctionItem::auctionCallBack() const
{
    if (index_ >= g_RFData.auction().size()) return;
    if (g_RFData.contribution() < entry().nextPrice) return Alert::show(text(kTooLittleContribution));
    if (entry().bidFlag == 1) return Alert::show(text(kLeadsAlready));
    RFData::sendRFAuction(index_);
}

stRFAuctionInfo RFAuctionItem::entry() const
{
    return index_ < g_RFData.auction().size() ? g_RFData.auction()[index_] : stRFAuctionInfo();
}

}  // namespace zav
