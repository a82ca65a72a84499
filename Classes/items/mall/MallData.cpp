#include "items/mall/MallData.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/text/Util.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/mall/MallConfigData.h"
#include "items/mall/MallLayer.h"

#include <algorithm>

namespace zav {

MallData g_MallData;

namespace {
enum : uint16_t { kList = 1017, kChanges = 1019, kResets = 1020 };

// A count of sheets, each with its id and its count of entries.
template <class F>
auto readBySheet(PacketReader& in, F readEntry)
{
    std::vector<decltype(readEntry(uint16_t()))> all;
    for (int sheets = in.u16(); sheets > 0; --sheets) {
        const uint16_t sheet = in.u16();
        for (int entries = in.u16(); entries > 0; --entries) all.push_back(readEntry(sheet));
    }
    return all;
}
}  // namespace

// --- one goods

const MALLCONFIGDATA* MallGoods::config() const { return g_MallConfigData.getItemDataByKey(sheet, id); }

void MallGoods::set(MallState state, uint32_t value)
{
    using enum MallState;
    if (state == none) return set(saleEnd, 0);
    countdowns.erase(state);
    flags.erase(state);
    if (value == 0) return;
    if (state == needsItem || state == firstFlag || state == secondFlag)
        flags.insert(state);
    else
        countdowns[state] = Deadline::in(value);
}

// --- the lists

struct MallData::Entry {
    uint16_t sheet;
    uint32_t id;
    MallState state;
    uint32_t value;
    uint16_t boughtCount;
    static Entry read(uint16_t sheet, PacketReader& in) { return {sheet, in.u32(), MallState(in.u8()), in.u32(), in.u16()}; }
};

std::vector<const MallGoods*> MallData::onSale(uint16_t sheet) const
{
    std::vector<const MallGoods*> all;
    if (!goodsBySheet_.contains(sheet)) return all;
    for (const MallGoods& goods : goodsBySheet_.at(sheet))
        if (goods.config() && !goods.hasEnded()) all.push_back(&goods);
    return all;
}

const MallGoods* MallData::find(uint16_t sheet, uint32_t goods) const
{
    if (!goodsBySheet_.contains(sheet)) return nullptr;
    const std::vector<MallGoods>& list = goodsBySheet_.at(sheet);
    const auto found = std::ranges::find(list, goods, &MallGoods::id);
    return found == list.end() ? nullptr : &*found;
}

void MallData::add(const Entry& entry)
{
    std::vector<MallGoods>& list = goodsBySheet_[entry.sheet];
    auto goods = std::ranges::find(list, entry.id, &MallGoods::id);
    if (goods == list.end()) goods = list.insert(goods, {.sheet = entry.sheet, .id = entry.id});
    if (!goods->config()) engine::log("Market canot find id === %d, goods %u", entry.sheet, entry.id);
    if (goods->hasEnded()) goods->set(MallState::saleEnd, 0);  // it is back
    goods->set(entry.state, entry.value);
    goods->boughtCount = entry.boughtCount;
}

void MallData::setBoughtCount(uint16_t sheet, uint32_t id, uint16_t count)
{
    for (MallGoods& goods : goodsBySheet_[sheet])
        if (goods.id == id) goods.boughtCount = count;
}

// --- messages

void MallData::CmdMallList() { request(kList).look(); }

void MallData::CmdBuyProduct(uint16_t sheet, uint32_t goods) { request(kBuy).u16(sheet).u32(goods).sendOnce(); }

void MallData::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kList:
            return GetMallList(in);
        case kBuy:
            return OnBuyProduct(in);
        case kChanges:
            return OnReceiveMallData(in);
        case kResets:
            return OnReceiveResetMallData(in);
    }
}

void MallData::GetMallList(PacketReader& in)
{
    const auto entries = readBySheet(in, [&](uint16_t sheet) { return Entry::read(sheet, in); });
    goodsBySheet_.clear();
    for (const Entry& entry : entries) add(entry);
    engine::post(kMallGoodsChanged);
    if (isWished(kList)) MallLayer::openOnce();
}

void MallData::OnBuyProduct(PacketReader& in)
{
    const uint16_t result = in.result(), sheet = in.u16();
    const uint32_t goods = in.u32();
    const uint16_t boughtCount = in.u16();
    if (result != 0) return Alert::show(Util::errorCodeShow(result), 3, kErrorIcon);
    Alert::show("购买成功", 2, kNewsIcon);
    setBoughtCount(sheet, goods, boughtCount);
    engine::post(kMallCountsChanged);
}

void MallData::OnReceiveMallData(PacketReader& in)
{
    struct Change {
        Entry entry;
        bool isOnSale;
    };
    const auto changes = in.list(in.u16(), [&] { return Change{Entry::read(in.u16(), in), in.flag()}; });
    for (const Change& change : changes) {
        if (change.isOnSale)
            add(change.entry);
        else
            std::erase_if(goodsBySheet_[change.entry.sheet],
                          [&](const MallGoods& goods) { return goods.id == change.entry.id; });
    }
    // To the front, in the order in which they came.
    for (auto change = changes.rbegin(); change != changes.rend(); ++change)
        std::ranges::stable_partition(goodsBySheet_[change->entry.sheet],
                                      [&](const MallGoods& goods) { return goods.id == change->entry.id; });
    engine::post(kMallGoodsChanged);
}

void MallData::OnReceiveResetMallData(PacketReader& in)
{
    const auto resets = readBySheet(in, [&](uint16_t sheet) { return MallGoods{sheet, in.u32(), in.u16()}; });
    for (const MallGoods& goods : resets) setBoughtCount(goods.sheet, goods.id, 0);
    engine::post(kMallCountsChanged);
}

}  // namespace zav
