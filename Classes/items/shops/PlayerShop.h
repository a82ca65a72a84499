#pragma once
// Buying, selling and buying back in the three shops for items. Their goods stand in the tables; what is bought comes into
// the bag with an update of the items. What can be bought back is what the player has sold since he entered the world.
#include "Components/questions/toastResult.h"
#include "items/bag/PlayerItemsManager.h"
#include "items/shops/ShopTemplateMgr.h"

namespace zav {

enum class ShopKind : uint8_t { ordinary, activity, shadowPill };

inline constexpr std::string_view kGoodsBought = "shop goods bought";  // a Purchase
inline constexpr std::string_view kItemSold = "shop item sold";        // its uid, a uint64_t
inline constexpr std::string_view kBoughtBack = "shop item bought back";

struct Purchase {
    ShopKind kind;
    uint32_t shopId, goodsId;
    uint8_t bagPosition;
    LimitType limit;
    uint32_t boughtSoFar;
};

// Why a purchase is refused, at the merchant's too.
inline constexpr ResultToast kPurchaseRefusals[] = {
    {kAnyCode, 1562, 12529},  // no such goods
    {kAnyCode, 1563, 12528},  // the bag is full
    {kAnyCode, 1564, 1002},   // silver
    {kAnyCode, 1565, 1006},   // gold
    {kAnyCode, 1566, 12530},  // the items to pay with
};

class PlayerShop {
public:
    static constexpr uint16_t kBuy = 202, kSell = 203, kBuyBack = 204;

    explicit PlayerShop(ShopKind kind) : kind(kind) {}
    const ShopKind kind;

    const ShopTemplateMgr& tables() const { return kind == ShopKind::activity ? g_ActivityShopTemplateMgr : g_ShopTemplateMgr; }
    const std::map<uint64_t, Player_Item>& rebuyItems() const { return sold_; }
    const Player_Item* GetRebuyItemByUId(uint64_t uid) const;

    void CmdBuyItem(uint32_t shopId, uint32_t goodsId);
    void CmdSellItem(uint32_t shopId, uint64_t uid);
    void CmdReBuyItem(uint32_t shopId, uint64_t uid);

    void OnPacket(uint16_t code, PacketReader& in);  // behind the kind
    void ClearDatas();

private:
    void OnBuyItemRet(PacketReader& in);
    void OnLimitReached(PacketReader& in);
    void OnSellItemRet(PacketReader& in);
    void OnReBuyItemRet(PacketReader& in);

    std::map<uint64_t, Player_Item> sold_;
};

struct PlayerShopMgr {
    PlayerShop ordinaryShop{ShopKind::ordinary}, activityShop{ShopKind::activity}, shadowPillShop{ShopKind::shadowPill};

    void OnPacket(NetPacket* packet);
};

extern PlayerShopMgr g_PlayerShopMgr;

}  // namespace zav
