// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "items/bag/PlayerItemsManager.h"
#include "items/bag/UIGiftOpenResult.h"
#include "items/bag/UIItemCompose.h"
#include "items/items.h"
#include "items/mall/MallLayer.h"
#include "items/marks/UIMarkExchange.h"
#include "items/marks/UIMarkHunt.h"
#include "items/marks/UIMarkTips.h"
#include "items/shops/ShopTemplateMgr.h"
#include "items/shops/ShopWindow.h"
#include "items/shops/UIMystShop.h"
#include "items/shops/UIShopItemTips.h"
#include "partner/role/UIRoleWindow.h"

namespace desktop {

using namespace zav;
using engine::make;

WindowLists itemsWindows()
{
    return {
        {"items",
         {{"strengthening", [] { return make<UIRoleWindow>(eRoleUIWindow::strengthen); }},
          {"compose",
           [] {
               const Player_Item source{.id = 1004};
               return source.tpl() ? make<UIItemCompose>(source) : nullptr;
           }},
          {"gift result",
           [] {
               return make<UIGiftOpenResult>(std::vector<std::string>{"金币×100", "精铁×5"});
           }},
          {"fireworks", [] { return make<UIGiftOpenResult>(ItemUse{1901}); }},
          {"item tip",
           [] {
               return make<UIShopItemTips>(FriendPartnerEquipData{2302, 7}, engine::Point{170, 240});
           }},
          {"item shop", [] { return make<UIOrdinaryShopBag>(1); }},
          {"activity shop", [] { return make<UIActivityShopBag>(1); }},
          {"shadow pill shop", [] { return make<UIShadowShopBag>(g_ShopTemplateMgr.GetShadowPillShopId()); }},
          window<UIMystShop>("merchant")}},
        {"mall", {window<MallLayer>("mall")}},
        {"marks",
         {window<UIMarkHunt>("mark hunt"),
          window<UIMarkExchange>("mark exchange"),
          {"mark tab", [] { return make<UIRoleWindow>(eRoleUIWindow::marks); }},
          {"mark tip", [] { return UIMarkTips::ofKind(701); }}}},
    };
}

}  // namespace desktop
