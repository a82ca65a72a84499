#pragma once
// A shop: on the left its goods, or what can be bought back; on the right the bag, from which the player sells.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "items/shops/PlayerShop.h"

namespace zav {

class RowList;
class UIBag;
class UITabCtrl;
struct Press;

class ShopWindow : public UIBagParent {
public:
    ShopWindow(PlayerShop& shop, uint32_t shopId);

private:
    void listGoods();
    void listSoldItems();
    engine::Ref<Form> goodsRow(const GoodsTemplate& goods, const ItemTemplate& item);
    engine::Ref<Form> soldRow(const Player_Item& item);

    void showTab(int tab);
    void showTip(const Press& press);
    void onBought(const Purchase& purchase);
    void onSold(uint64_t uid);

    PlayerShop& shop_;
    const uint32_t shopId_;
    RowList *goods_ = nullptr, *sold_ = nullptr;
    UITabCtrl* tabs_ = nullptr;
    UIBag* bag_ = nullptr;
};

struct UIOrdinaryShopBag : LiveWindow<UIOrdinaryShopBag, ShopWindow> {
    explicit UIOrdinaryShopBag(uint32_t shopId) : LiveWindow(g_PlayerShopMgr.ordinaryShop, shopId) {}
};
struct UIActivityShopBag : LiveWindow<UIActivityShopBag, ShopWindow> {
    explicit UIActivityShopBag(uint32_t shopId);  // closes when the activity changes or ends
};
struct UIShadowShopBag : LiveWindow<UIShadowShopBag, ShopWindow> {
    explicit UIShadowShopBag(uint32_t shopId) : LiveWindow(g_PlayerShopMgr.shadowPillShop, shopId) {}
};

}  // namespace zav
