#include "items/shops/ShopWindow.h"

#include "Components/buttons/UITabCtrl.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/lists/RowList.h"
#include "Components/questions/Alert.h"
#include "ResLoader/AssetsUpdateManager.h"
#include "core/data/PlayerVO.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/bag/ItemCell.h"
#include "items/bag/UIBag.h"
#include "items/shops/UIShopItemTips.h"
#include "items/shops/prices.h"
#include "login/account/AccountInfoProxy.h"

namespace zav {

using namespace engine;

namespace {

enum Tab { goodsTab, buyBackTab };
constexpr int kGoods = 12502, kSold = 8035, kBuy = 8023, kBuyBack = 8024;
constexpr int kBought = 12527, kLeftToday = 12525, kLeftInAll = 12526;
const Rect kList{20, 29, 195, 210};
constexpr float kRowHeight = 45, kTextX = 49;
constexpr Point kButton{160, 23};

// The first twelve servers do not sell these.
bool isWithheld(uint32_t goodsId)
{
    const int area = toInterger(AccountInfoProxy::getLastLoginAreaId());
    if (area > 12 || (goodsId != 6136 && goodsId != 8521 && goodsId != 8515)) return false;
    log("区服:%d,shopitem:%u跳过", area, goodsId);
    return true;
}

Price priceOf(const GoodsTemplate& goods, const ItemTemplate& item, ShopKind shop)
{
    switch (goods.saletype) {
        case SaleType::silver:
            return Price::inSilver(item.buyprice);
        case SaleType::gold:
            return {formatText("%s %d", text(kGoldName), item.goldprice), {255, 235, 0}};
        case SaleType::item: {
            const ItemTemplate* paidWith = g_ItemTemplateMgr.getItem(item.itemprice.id);
            return {paidWith ? formatText("%s %d", paidWith->name, item.itemprice.count) : ""};
        }
        case SaleType::shadowPills:
            return shop == ShopKind::shadowPill ? Price::inShadowPills(item.buyprice) : Price{};
    }
    return {};
}

// Beside the icon stand its name and price, and in the shop for shadow pills what limits it.
Ref<Form> makeRow(Ref<ItemCell> icon, Color nameColor, const Price& price, const std::string& limit = "")
{
    auto row = make<Form>(Size{kList.size.width, kRowHeight});
    const float top = limit.empty() ? 30 : 36;
    row->put({5, 3}, icon);
    row->label({kTextX, top}, icon->name())->setColor(nameColor);
    showPrice(*row, {kTextX, top - 13}, price);
    if (!limit.empty()) row->label({kTextX, top - 26}, limit);
    row->box({1, 0, kList.size.width - 2, 2}, "segmentLine");
    return row;
}

}  // namespace

ShopWindow::ShopWindow(PlayerShop& shop, uint32_t shopId) : shop_(shop), shopId_(shopId)
{
    const bool takesPills = shop.kind == ShopKind::shadowPill;
    setTitle(takesPills ? "影丸商店" : "道具店");
    moneyBar(takesPills ? std::vector{Purse::shadowPills()} : std::vector{Purse::gold(), Purse::silver()});
    box({10, 14, 460, 260}, "UIAreaBk");
    bag_ = put({215, 4}, make<UIBag>([this](uint64_t uid) { shop_.CmdSellItem(shopId_, uid); }));

    box({20, 24, 195, 220}, "bgPanel_B3");
    goods_ = put(kList.origin, make<RowList>(kList.size));
    sold_ = put(kList.origin, make<RowList>(kList.size));
    listGoods();
    goods_->rest(kSecondTap);
    listSoldItems();
    tabs_ = put({25, 244}, make<UITabCtrl>([this](int tab) { showTab(tab); }));
    for (const int caption : {kGoods, kSold}) tabs_->AddTab("TabBk", "TabBkSel", text(caption));
    tabs_->SetSel(goodsTab);
    const auto iconAt = [this](Point at) { return ItemCell::keyAt(goods_->isVisible() ? *goods_ : *sold_, at); };
    add(make<PressRecogniser>(PressRules{},
                              PressHandlers{.thingAt = iconAt, .onTap = [this](const Press& press) { showTip(press); }}));

    observe<Purchase>(this, kGoodsBought, &ShopWindow::onBought);
    observe<uint64_t>(this, kItemSold, &ShopWindow::onSold);
    observe(this, kBoughtBack, [this] { listSoldItems(); });
}

UIActivityShopBag::UIActivityShopBag(uint32_t shopId) : LiveWindow(g_PlayerShopMgr.activityShop, shopId)
{
    observe(this, kActivityChanged, [] { PopUpManager::removeAllPopUp(); });
    observe(this, kActivityEnded, [this] { PopUpManager::removePopUp(this); });
}

// --- the two lists

void ShopWindow::listGoods()
{
    const ShopTemplate* shop = shop_.tables().GetShopTpl(shopId_);
    if (!shop) return log("找不到商店配置信息, shopid = %u", shopId_);
    for (const auto& [id, goods] : shop->goods)
        if (const ItemTemplate* item = g_ItemTemplateMgr.getItem(id); item && !isWithheld(id))
            goods_->addRow(goodsRow(goods, *item));
}

Ref<Form> ShopWindow::goodsRow(const GoodsTemplate& goods, const ItemTemplate& item)
{
    auto row = makeRow(make<ItemCell>(item.id)->show(item.id), item.isEquipment() ? GetEquipColor(item.quality) : kWhite,
                       priceOf(goods, item, shop_.kind), shop_.kind == ShopKind::shadowPill ? goods.limitdes : "");
    const auto buy = [this, id = item.id] { shop_.CmdBuyItem(shopId_, id); };
    row->button(kButton, text(kBuy), buy, {.style = ButtonStyle::tip, .waitsFor = PlayerShop::kBuy})
        ->setName("buy " + item.name);
    return row;
}

void ShopWindow::listSoldItems()
{
    sold_->clear();
    for (const auto& [uid, item] : shop_.rebuyItems())
        if (item.tpl()) sold_->addRow(soldRow(item));
}

Ref<Form> ShopWindow::soldRow(const Player_Item& item)
{
    const ItemTemplate& kind = *item.tpl();
    const Price price{.text = salePriceText(kind, item.strengthenLevel),
                      .amount = CalculateItemSalePrice(item.strengthenLevel, kind),
                      .purse = &PlayerVO::silver};
    auto row = makeRow(make<ItemCell>(item.uid)->show(item.id, item.count), GetEquipColor(kind.quality), price);
    const auto buyBack = [this, uid = item.uid] { shop_.CmdReBuyItem(shopId_, uid); };
    row->button(kButton, text(kBuyBack), buyBack, {.style = ButtonStyle::tip, .waitsFor = PlayerShop::kBuyBack})
        ->setName("buy back " + kind.name);
    return row;
}

void ShopWindow::showTab(int tab)
{
    goods_->setVisible(tab == goodsTab);
    sold_->setVisible(tab == buyBackTab);
    content_->removeAll();  // a tip
}

void ShopWindow::showTip(const Press& press)
{
    if (goods_->isVisible()) {
        UIShopItemTips::ShowItemTips(content_, press.at, uint32_t(press.thing));
    } else if (const Player_Item* item = shop_.GetRebuyItemByUId(press.thing)) {
        const auto look = rewardLook({.type = uint8_t(RewardType::item), .value = item->id});
        if (look && look->open) return look->open();  // a package shows its contents
        content_->add(make<UIItemTips>(*item, eTipsOpenWindow::buyBack, press.at));
    }
}

// --- replies

void ShopWindow::onBought(const Purchase& purchase)
{
    if (purchase.kind != shop_.kind) return;
    bag_->ShowBagPageByPos(purchase.bagPosition);
    if (purchase.limit == LimitType::none) return Alert::show(text(kBought), 3, kNewsIcon);
    const GoodsTemplate* goods = shop_.tables().GetGoodsTpl(purchase.shopId, purchase.goodsId);
    if (!goods || purchase.limit > LimitType::total) return;
    const int64_t left = goods->buylimit - int64_t(purchase.boughtSoFar);
    Alert::show(text(purchase.limit == LimitType::daily ? kLeftToday : kLeftInAll, goods->buylimit, left));
}

void ShopWindow::onSold(uint64_t uid)
{
    const Player_Item* item = shop_.GetRebuyItemByUId(uid);
    if (!item) return;
    if (item->tpl()) sold_->addRowOnTop(soldRow(*item));
    tabs_->SetSel(buyBackTab);
}

}  // namespace zav
