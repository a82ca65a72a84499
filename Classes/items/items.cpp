#include "items/items.h"

#include "engine/base/Log.h"
#include "items/shops/ShopWindow.h"
#include "items/shops/UIMystShop.h"
#include "items/shops/UIShopItemTips.h"

namespace zav {

template <class Window, class... Args>
static bool openOnce(Args... arguments)
{
    if (Window::live()) return false;
    PopUpManager::addPopUp(engine::make<Window>(arguments...));
    return true;
}

void showItemTip(engine::Node& parent, engine::Point at, uint32_t itemId) { UIShopItemTips::ShowItemTips(&parent, at, itemId); }

bool openItemShop(uint32_t shopId) { return openOnce<UIOrdinaryShopBag>(shopId); }

bool openActivityShop(uint32_t shopId) { return openOnce<UIActivityShopBag>(shopId); }

bool openShadowPillShop(uint32_t shopId)
{
    if (shopId == 0) shopId = g_ShopTemplateMgr.GetShadowPillShopId();
    if (shopId == 0) engine::log("g_ShopTemplateMgr.GetShadowPillShopId()===error");
    return shopId != 0 && openOnce<UIShadowShopBag>(shopId);
}

bool openMerchant() { return openOnce<UIMystShop>(); }

}  // namespace zav
