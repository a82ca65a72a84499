// What the bag and the shops plug into the game.
#include "activity/activity.h"
#include "core/Feature.h"
#include "engine/base/Log.h"
#include "items/bag/UIBag.h"
#include "items/bag/UIItemCompose.h"
#include "items/items.h"
#include "items/shops/MystShop.h"
#include "items/shops/PlayerShop.h"
#include "items/shops/ShopTemplateMgr.h"
#include "partner/role/UIRoleWindow.h"

namespace zav {

namespace {

// --- tables

std::function<void()> readActivityItems(const std::string& file)
{
    ItemTemplateMgr items;
    if (!items.loadOnlyItem(file)) return {};
    return [items] { g_ItemTemplateMgr.AppendDynData(items); };
}

std::function<void()> readActivityShops(const std::string& file)
{
    ShopTemplateMgr shops;
    if (!shops.LoadConfig(file)) return {};
    return [shops] { g_ActivityShopTemplateMgr.replaceBy(shops); };
}

// --- items among other things to own

std::optional<RewardLook> lookOfItem(const RewardVO& reward)
{
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(reward.value);
    if (!item) return {};
    RewardLook look{.quality = item->quality,
                    .name = item->name,
                    .description = item->commenttext,
                    .icon = item->iconid,
                    .holdsPartner = item->canHold(RewardType::partner)};
    if (item->type == ITEM_TYPE::package) look.open = [id = item->id] { showGiftContents(id); };
    return look;
}

std::optional<RewardVO> itemWithUid(uint64_t uid)
{
    const Player_Item* item = g_ItemsManager.getItemByUId(uid);
    if (!item) return {};
    return RewardVO{.type = uint8_t(RewardType::item), .value = item->id, .count = item->count};
}

std::optional<OwnedItem> ownedItem(uint32_t id)
{
    const ItemTemplate* item = g_ItemTemplateMgr.getItem(id);
    if (!item) return {};
    return OwnedItem{item->name, g_ItemsManager.getNumByItemId(id)};
}

// --- shopkeepers

Dialogue closesIf(bool hasOpened) { return hasOpened ? Dialogue::closes : Dialogue::stays; }

Dialogue openShopByType(uint32_t shopId)
{
    const ShopTemplate* shop = g_ShopTemplateMgr.GetShopTpl(shopId);
    if (!shop) {
        engine::log("找不到商店配置,shopid = %u", shopId);
        return Dialogue::stays;
    }
    if (shop->shoptype == ShopTemplate::items) return closesIf(openItemShop(shopId));
    if (shop->shoptype == ShopTemplate::shadowPills) return closesIf(openShadowPillShop(shopId));
    return Dialogue::closes;
}

// --- leaving

void forgetItems()
{
    g_ItemsManager.ClearDatas();
    UIBag::m_cur_bagpage = 0;
}

void forgetSales()
{
    g_PlayerShopMgr.ordinaryShop.ClearDatas();
    g_PlayerShopMgr.shadowPillShop.ClearDatas();
}

}  // namespace

const Feature& itemsFeature()
{
    using Items = PlayerItemsManager;
    static const Feature feature{
        .name = "items",
        .packets = {route({Items::list,
                           {Items::equipOn, Items::move},
                           Items::strengthen,
                           Items::update,
                           {Items::makeEquipment, Items::sort}},
                          to(g_ItemsManager)),
                    route({{PlayerShop::kBuy, PlayerShop::kBuyBack}}, to(g_PlayerShopMgr)),
                    route({MystShop::kGoods, {MystShop::kBuy, MystShop::kNewRecord}, MystShop::kRecords}, to(g_MystShop))},
        .tables = {{LoadStep::item, "Config/item.dat", loadItemConfig},
                   {LoadStep::shop, "Config/shop.dat", into(g_ShopTemplateMgr)},
                   {LoadStep::activityShop, "Config/activity_shop.dat", into(g_ActivityShopTemplateMgr)},
                   {LoadStep::mystery, "Config/mystery.dat", into(g_MystShopTemplateMgr)}},
        .activityTables = {{"Config/activity_item.dat", readActivityItems}, {"Config/activity_shop.dat", readActivityShops}},
        .leavingWorld = {{Leaving::ordinaryShop, forgetSales},
                         {Leaving::activityShop, [] { g_PlayerShopMgr.activityShop.ClearDatas(); }},
                         {Leaving::mysteriousShop, [] { g_MystShop.ClearDatas(); }},
                         {Leaving::items, forgetItems}},
        .confirmed = {{AlertGoldType::composeNow, UIItemCompose::composeForGold},
                      {AlertGoldType::refreshMystery, [](const AlertParameters&) { g_MystShop.CmdMystShopRefreshByGold(); }},
                      {AlertGoldType::destroyItem,
                       [](const AlertParameters& p) { g_ItemsManager.CmdDestroyItem(p.number(0)); }}},
        .rewards = {{{RewardType::item}, lookOfItem, itemWithUid}},
        .npcFunctions = {{npcSellsByType, openShopByType},
                         {npcIsMerchant, [](uint32_t) { return closesIf(openMerchant()); }},
                         {npcTellsScore, [](uint32_t shopId) { return closesIf(openItemShop(shopId)); }},
                         {npcSellsActivityWares, [](uint32_t shopId) { return closesIf(openActivityShop(shopId)); }}},
        .ownedItem = ownedItem,
    };
    return feature;
}

}  // namespace zav
