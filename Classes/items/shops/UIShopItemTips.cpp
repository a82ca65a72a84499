#include "items/shops/UIShopItemTips.h"

#include "engine/base/Log.h"
#include "items/bag/ItemTemplateMgr.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kNeededLevel = 12516;
}

UIShopItemTips::UIShopItemTips(const FriendPartnerEquipData& item, Point upperLeft, SalePrice price) : ItemCard(upperLeft)
{
    if (const ItemTemplate* kind = g_ItemTemplateMgr.getItem(item.itemId)) {
        describe(*kind, item.strengthenLevel, {text(kNeededLevel, kind->needlevel)});
        if (price == SalePrice::shown) addSalePrice(*kind, item.strengthenLevel);
    } else {
        log("错误：找不到物品模板指针");
    }
    finish();
}

// Equipment is shown as if it were strengthened to the level that it needs.
Weak<UIShopItemTips> UIShopItemTips::ShowItemTips(Node* parent, Point at, uint32_t itemId)
{
    const ItemTemplate* kind = g_ItemTemplateMgr.getItem(itemId);
    if (!kind) return nullptr;
    return parent->add(make<UIShopItemTips>(FriendPartnerEquipData{itemId, kind->needlevel}, at), kDepth);
}

void UIShopItemTips::HideItemTips(const Weak<UIShopItemTips>& tip)
{
    if (tip) tip->close();
}

}  // namespace zav
