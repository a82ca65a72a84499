#include "items/shops/PlayerShop.h"

#include "Components/questions/Alert.h"
#include "Net/PacketIo.h"
#include "core/text/Language.h"
#include "engine/base/Notifications.h"

namespace zav {

PlayerShopMgr g_PlayerShopMgr;

namespace {
constexpr uint16_t kLimitReached = 1860;
constexpr int kDailyLimit = 12531, kTotalLimit = 12532;
constexpr ResultToast kShadowPillRefusals[] = {{kAnyCode, 2050, 12533}, {kAnyCode, 2051, 12534}};  // pills; a condition
constexpr ResultToast kBuyBackRefusals[] = {{kAnyCode, 1563, 12528}, {kAnyCode, 1564, 1002}};      // room; silver
}  // namespace

const Player_Item* PlayerShop::GetRebuyItemByUId(uint64_t uid) const
{
    const auto at = sold_.find(uid);
    return at == sold_.end() ? nullptr : &at->second;
}

void PlayerShop::ClearDatas() { sold_.clear(); }

// --- requests

void PlayerShop::CmdBuyItem(uint32_t shopId, uint32_t goodsId)
{
    request(kBuy).u8(uint8_t(kind)).u32(shopId).u32(goodsId).sendSteadily();
}

void PlayerShop::CmdSellItem(uint32_t shopId, uint64_t uid) { request(kSell).u8(uint8_t(kind)).u32(shopId).u64(uid).send(); }

void PlayerShop::CmdReBuyItem(uint32_t shopId, uint64_t uid)
{
    request(kBuyBack).u8(uint8_t(kind)).u32(shopId).u64(uid).sendOnce();
}

// --- replies

void PlayerShopMgr::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    const auto kind = ShopKind(in.u8());
    for (PlayerShop* shop : {&ordinaryShop, &activityShop, &shadowPillShop})
        if (shop->kind == kind) shop->OnPacket(packet->opcode(), in);
}

void PlayerShop::OnPacket(uint16_t code, PacketReader& in)
{
    if (code == kBuy) OnBuyItemRet(in);
    if (code == kSell) OnSellItemRet(in);
    if (code == kBuyBack) OnReBuyItemRet(in);
}

void PlayerShop::OnBuyItemRet(PacketReader& in)
{
    const uint16_t result = in.u16();
    if (result == kLimitReached) return OnLimitReached(in);
    if (kind == ShopKind::shadowPill) toastResult(kShadowPillRefusals, kBuy, result);
    if (toastResult(kPurchaseRefusals, kBuy, result)) return;
    engine::post(kGoodsBought, Purchase{kind, in.u32(), in.u32(), in.u8(), LimitType(in.u8()), in.u32()});
}

void PlayerShop::OnLimitReached(PacketReader& in)
{
    const uint32_t shopId = in.u32(), goodsId = in.u32();
    const GoodsTemplate* goods = tables().GetGoodsTpl(shopId, goodsId);
    if (goods && goods->limittype == LimitType::daily) Alert::show(text(kDailyLimit, goods->buylimit));
    if (goods && goods->limittype == LimitType::total) Alert::show(text(kTotalLimit, goods->buylimit));
}

void PlayerShop::OnSellItemRet(PacketReader& in)
{
    if (in.u16() != 0) return;
    in.u32();  // the shop
    const uint64_t uid = in.u64();
    const Player_Item* item = g_ItemsManager.getItemByUId(uid);
    if (!item) return;
    sold_.emplace(uid, *item);
    g_ItemsManager.deleteItem(uid);
    engine::post(kItemsChanged);
    engine::post(kItemSold, uid);
}

void PlayerShop::OnReBuyItemRet(PacketReader& in)
{
    if (toastResult(kBuyBackRefusals, kBuyBack, in.u16())) return;
    in.u32();  // the shop
    sold_.erase(in.u64());
    engine::post(kBoughtBack);
}

}  // namespace zav
