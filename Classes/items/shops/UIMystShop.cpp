#include "items/shops/UIMystShop.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/lists/RowList.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/ColorLabel.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "items/bag/ItemCell.h"
#include "items/bag/ItemTemplateMgr.h"
#include "items/shops/MystShop.h"
#include "items/shops/ShopTemplateMgr.h"
#include "items/shops/UIShopItemTips.h"
#include "items/shops/prices.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kBuy = 8023, kRefresh = 8036, kInterval = 12519, kSoldOut = 12520, kRefreshCosts = 12521,
              kNoMoreRefreshes = 12522, kRestockIn = 12523, kHasBought = 12524;
constexpr int kCells = 6;
const Rect kLog{18, 24, 178, 240}, kGoodsArea{202, 24, 260, 240};

unsigned secondsToRestock() { return g_MystShop.restock() ? g_MystShop.restock()->left() : 0; }

std::string restockText(unsigned seconds)
{
    if (!g_MystShop.restock()) return text(kInterval, g_MystShopTemplateMgr.GetRefreshIntervalTime());
    return text(kRestockIn, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void refreshForGold(Node* parent)
{
    const auto price = g_MystShop.nextRefreshPrice();
    price ? spendGold(AlertGoldType::refreshMystery, {*price}, parent) : Alert::show(text(kNoMoreRefreshes));
}

Ref<Form> goodsCell(const MystShopItem& goods, const ItemTemplate& item, uint8_t index)
{
    auto cell = make<Form>(Size{122, 63});
    cell->box({{}, cell->size()}, "PropertyBk");
    cell->put({4, 4}, make<ItemCell>(item.id))->show(item.id, goods.count);
    cell->label({6, 53}, item.name);
    showPrice(*cell, {51, 39}, Price::inSilver(item.buyprice));
    const auto buy = [id = item.id, index] { g_MystShop.CmdMystShopBuyItem(id, index); };
    const auto isLeft = [isBought = goods.isBought] { return !isBought; };
    cell->button({83, 17}, text(goods.isBought ? kSoldOut : kBuy), buy, {ButtonStyle::tip, isLeft, MystShop::kBuy})
        ->setName("buy " + item.name);
    return cell;
}

Ref<Node> logLine(const std::string& buyer, const std::string& item)
{
    auto line = make<ColorLabel>(std::vector<ColorLabel::Segment>{
        {"[" + buyer + "] ", kWhite}, {text(kHasBought), kWhite}, {" [" + item + "]", kGreen}});
    shrinkToWidth(*line, kLog.size.width - 12);
    return line;
}

}  // namespace

UIMystShop::UIMystShop()
{
    setTitle("神秘商人");
    moneyBar({Purse::exactGold(), Purse::silver()});
    box({10, 14, 460, 260}, "UIAreaBk");
    box(kLog, "bgPanel_B3");
    log_ = put(kLog.origin + Point{6, 6}, make<RowList>(Size{kLog.size.width - 12, kLog.size.height - 12}, 3.f));
    box(kGoodsArea, "UIAreaBk");
    cells_ = put(kGoodsArea.origin, make<Node>());
    const auto showTip = [this](const Press& press) {
        UIShopItemTips::ShowItemTips(content_, press.at, uint32_t(press.thing));
    };
    add(make<PressRecogniser>(
        PressRules{}, PressHandlers{.thingAt = [this](Point at) { return ItemCell::keyAt(*cells_, at); }, .onTap = showTip}));

    g_MystShop.CmdAskMystBuyRecords();
    g_MystShop.CmdAskMystItemList();
    every(this, 1, "restock", [](float) { g_MystShop.askAtRestock(); });
    addRefreshing();
    keepFresh([this] { RefreshItemListCtrl(); });
    refreshOn(kMerchantGoodsChanged);
    observe(this, kNewDay, [] { g_MystShop.CmdAskMystItemList(); });
    observe(this, kMerchantRestocked, [this] {
        content_->removeAll();  // the question whether to pay for new goods: here they are
        rest(kSecondTap);       // also the button that would sweep them away
    });
    RefreshBuyRecords();
    observe(this, kMerchantLogChanged, [this] { RefreshBuyRecords(); });
}

void UIMystShop::addRefreshing()
{
    countdown({210, 51}, secondsToRestock, {}, restockText);
    auto* refresh = button({423, 43}, text(kRefresh), [this] { refreshForGold(content_); },
                           {ButtonStyle::tip, [] { return g_MystShop.isListed(); }, MystShop::kRefresh});
    refresh->setName("refresh");
    showIf(refresh, [] { return hero().vipLevel > 0; });

    const auto showCost = [line = put({210, 30}, make<Node>())] {
        line->removeAll();
        if (const auto price = g_MystShop.nextRefreshPrice(); price && hero().vipLevel > 0)
            line->add(make<ColorLabel>(
                std::vector<ColorLabel::Segment>{{text(kRefreshCosts), kWhite},
                                                 {std::to_string(*price), hero().gold < *price ? kRed : kGreen},
                                                 {text(kRefresh), kWhite}}));
    };
    keepFresh(showCost);
    observe(this, kGoldChanged, showCost);
}

// Goods without a row in the item table get no cell; the button of each still names its own index.
void UIMystShop::RefreshItemListCtrl()
{
    cells_->removeAll();
    int place = 0;
    for (size_t index = 0; index < g_MystShop.goods().size() && place < kCells; ++index) {
        const MystShopItem& goods = g_MystShop.goods()[index];
        const ItemTemplate* item = g_ItemTemplateMgr.getItem(goods.itemId);
        if (!item) continue;
        cells_->add(goodsCell(goods, *item, uint8_t(index)), {6 + 126 * float(place % 2), 171 - 66 * float(place / 2)});
        ++place;
    }
}

void UIMystShop::RefreshBuyRecords()
{
    log_->clear();
    for (auto record = g_MystShop.records().rbegin(); record != g_MystShop.records().rend(); ++record) {
        if (const ItemTemplate* item = g_ItemTemplateMgr.getItem(record->itemId))
            log_->addRow(logLine(record->buyer, item->name));
        else
            log("找不到神秘商店道具 id = %u", record->itemId);
    }
}

}  // namespace zav
