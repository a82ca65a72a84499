#include "items/shops/MystShop.h"

#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Notifications.h"
#include "items/shops/PlayerShop.h"

namespace zav {

using engine::post;

MystShop g_MystShop;

namespace {
constexpr uint16_t kAskRecords = 208, kAskGoods = 210;
constexpr size_t kMostRecords = 40;
constexpr ResultToast kRefreshRefusals[] = {
    {MystShop::kRefresh, 1565, 1006},   // gold
    {MystShop::kRefresh, 1567, 12535},  // no more today
    {MystShop::kRefresh, 1568, 12536},  // VIP level
};
}  // namespace

PurchaseRecord PurchaseRecord::read(PacketReader& in) { return {.buyer = in.text(), .itemId = in.u32()}; }

std::optional<uint32_t> MystShop::nextRefreshPrice() const
{
    if (!isListed_ || refreshes_ >= g_MystShopTemplateMgr.GetMaxRefreshNumEachDay()) return {};
    return g_MystShopTemplateMgr.GetConsumeGoldByRefreshNum(refreshes_ + 1);
}

// --- requests

void MystShop::CmdMystShopBuyItem(uint32_t itemId, uint8_t index) { request(kBuy).u32(itemId).u8(index).sendOnce(); }

void MystShop::CmdMystShopRefreshByGold()
{
    if (request(kRefresh).sendCalmly()) askedRefresh_ = refreshes_ + 1;
}

void MystShop::CmdAskMystBuyRecords() { request(kAskRecords).send(); }

void MystShop::CmdAskMystItemList()
{
    restock_.reset();
    request(kAskGoods).send();
}

void MystShop::askAtRestock()
{
    if (restock_ && restock_->isOver() && atRestock_.beginAsking()) CmdAskMystItemList();
}

// --- replies

void MystShop::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kGoods:
            return OnMystShopItemList(in);
        case kBuy:
            return OnMystShopBuyItemRet(in);
        case kRefresh:
            return OnMystShopRefreshRet(in);
        case kNewRecord:
            return OnMystNewBuyRecord(in);
        case kRecords:
            return OnMystBuyRecordList(in);
    }
}

void MystShop::OnMystShopItemList(PacketReader& in)
{
    auto goods = in.list(in.u8(), [&] { return MystShopItem{.itemId = in.u32(), .count = in.u8(), .isBought = in.flag()}; });
    const uint64_t told = in.u64();
    const auto seconds = atRestock_.endAsking(told == 0) ? 1 : int64_t(std::min<uint64_t>(told, INT32_MAX));
    refreshes_ = in.u8();
    isListed_ = true;
    goods_ = std::move(goods);
    restock_ = seconds > 0 ? std::optional(Deadline::in(seconds)) : std::nullopt;
    post(kMerchantGoodsChanged);
    post(kMerchantRestocked);
}

void MystShop::OnMystShopBuyItemRet(PacketReader& in)
{
    if (toastResult(kPurchaseRefusals, kBuy, in.u16())) return;
    const uint32_t itemId = in.u32();
    if (const uint8_t index = in.u8(); index < goods_.size()) goods_[index].isBought = true;
    records_.push_back({hero().name, itemId});
    post(kMerchantGoodsChanged);
    post(kMerchantLogChanged);
}

// The new goods come by themselves. The next price is shown at once: until they are there, a tap would pay it unseen.
void MystShop::OnMystShopRefreshRet(PacketReader& in)
{
    if (toastResult(kRefreshRefusals, kRefresh, in.u16(), {g_MystShopTemplateMgr.GetMaxRefreshNumEachDay()})) return;
    refreshes_ = std::max(refreshes_, askedRefresh_);
    post(kMerchantGoodsChanged);
}

void MystShop::OnMystNewBuyRecord(PacketReader& in)
{
    records_.push_back(PurchaseRecord::read(in));
    if (records_.size() > kMostRecords) records_.pop_front();
    post(kMerchantLogChanged);
}

void MystShop::OnMystBuyRecordList(PacketReader& in)
{
    const auto records = in.list(in.u16(), [&] { return PurchaseRecord::read(in); });
    records_.assign(records.begin(), records.end());
    post(kMerchantLogChanged);
}

}  // namespace zav
