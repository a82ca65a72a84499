#pragma once
// The card about an item that the player does not own: goods, rewards, what a friend wears.
#include "items/bag/ItemCard.h"
#include "items/items.h"

namespace zav {

class UIShopItemTips : public ItemCard {
public:
    enum class SalePrice { hidden, shown };
    UIShopItemTips(const FriendPartnerEquipData& item, engine::Point upperLeft, SalePrice price = SalePrice::hidden);

    // Below a point of the world; null for an item without a row. It goes by itself with the next touch outside.
    static engine::Weak<UIShopItemTips> ShowItemTips(engine::Node* parent, engine::Point at, uint32_t itemId);
    static void HideItemTips(const engine::Weak<UIShopItemTips>& tip);
};

}  // namespace zav
