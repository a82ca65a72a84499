#pragma once
// The mysterious merchant: a few goods that the server draws, each sold once, and who has bought from him lately.
#include "core/data/Deadline.h"

#include <deque>
#include <optional>
#include <string>
#include <vector>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kMerchantGoodsChanged = "merchant goods changed";
inline constexpr std::string_view kMerchantRestocked = "merchant restocked";  // the same, and the goods are new ones
inline constexpr std::string_view kMerchantLogChanged = "merchant log changed";

struct MystShopItem {
    uint32_t itemId;
    uint8_t count;
    bool isBought;
};

struct PurchaseRecord {
    std::string buyer;
    uint32_t itemId;
    static PurchaseRecord read(PacketReader& in);
};

class MystShop {
public:
    static constexpr uint16_t kGoods = 201, kBuy = 205, kRefresh = 206, kNewRecord = 207, kRecords = 209;

    const std::vector<MystShopItem>& goods() const { return goods_; }
    const std::deque<PurchaseRecord>& records() const { return records_; }  // the oldest first
    const std::optional<Deadline>& restock() const { return restock_; }     // none while the goods are asked for
    bool isListed() const { return isListed_; }                             // the server has told his goods and the price
    std::optional<uint32_t> nextRefreshPrice() const;                       // none: no more today, or not listed

    void CmdMystShopBuyItem(uint32_t itemId, uint8_t index);
    void CmdMystShopRefreshByGold();
    void CmdAskMystBuyRecords();
    void CmdAskMystItemList();
    void askAtRestock();  // to be called once a second

    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    void OnMystShopItemList(PacketReader& in);
    void OnMystShopBuyItemRet(PacketReader& in);
    void OnMystShopRefreshRet(PacketReader& in);
    void OnMystNewBuyRecord(PacketReader& in);
    void OnMystBuyRecordList(PacketReader& in);

    std::vector<MystShopItem> goods_;
    std::deque<PurchaseRecord> records_;
    std::optional<Deadline> restock_;
    AskingAtEnd atRestock_;
    bool isListed_ = false;
    int refreshes_ = 0, askedRefresh_ = 0;  // for gold, today: how many were made, and which one was asked for last
};

extern MystShop g_MystShop;

}  // namespace zav
