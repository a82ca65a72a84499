#include "items/items.h"

#include "engine/base/Log.h"
#include "items/shops/ShopWindow.h"
#include "items/shops/UIMystShop.h"
#include "items/shops/UIShopItemTips.h"

namespace zav {

void showItemTip(engine::Node& parent, engine::Point at, uint32_t itemId) { UIShopItemTips::ShowItemTips(&parent, at, itemId); }

bool openItemShop(uint32_t shopId) { return UIOrdinaryShopBag::openOnce(shopId) != nullptr; }

bool openActivityShop(uint32_t shopId) { return UIActivityShopBag::openOnce(shopId) != nullptr; }

bool openShadowPillShop(uint32_t shopId)
{
    if (shopId == 0) shopId = g_ShopTemplateMgr.GetShadowPillShopId();
    if (shopId == 0) engine::log("g_ShopTemplateMgr.GetShadowPillShopId()===error");
    return shopId != 0 && UIShadowShopBag::openOnce(shopId) != nullptr;
}

bool openMerchant() { return UIMystShop::openOnce() != nullptr; }

}  // namespace zav
