#pragma once
// The gold mall: what is on sale on each of its sheets, as the server tells it. Asking for the list opens the window. Goods are
// known by sheet and id, never by their place, and countdowns are end times: nothing has to tick for them to run out.
#include "core/data/Deadline.h"
#include "items/mall/MallConfigData.h"

#include <cstdint>
#include <map>
#include <set>
#include <string_view>
#include <vector>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kMallGoodsChanged = "mall goods changed";    // some came or went
inline constexpr std::string_view kMallCountsChanged = "mall counts changed";  // how often they were bought
inline constexpr std::string_view kMallSheetSeen = "mall sheet seen";          // one with news; the value is its id, a uint16_t

struct MallGoods {
    uint16_t sheet = 0;
    uint32_t id = 0;
    uint16_t boughtCount = 0;
    std::map<MallState, Deadline> countdowns = {};
    std::set<MallState> flags = {};  // that say yes

    const MALLCONFIGDATA* config() const;  // null when the table lacks it
    void set(MallState state, uint32_t value);
    unsigned secondsLeft(MallState countdown) const
    {
        return countdowns.contains(countdown) ? countdowns.at(countdown).left() : 0;
    }
    bool hasEnded() const { return countdowns.contains(MallState::saleEnd) && secondsLeft(MallState::saleEnd) == 0; }
};

class MallData {
public:
    static constexpr uint16_t kBuy = 1018;

    static void CmdMallList();
    static void CmdBuyProduct(uint16_t sheet, uint32_t goods);

    // Those that have not ended and that the table knows; the newest first.
    std::vector<const MallGoods*> onSale(uint16_t sheet) const;
    const MallGoods* find(uint16_t sheet, uint32_t goods) const;

    std::set<uint16_t> sheetsWithNews;  // their tabs carry a "!"; the main screen knows them

    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    struct Entry;
    void GetMallList(PacketReader& in);
    void OnBuyProduct(PacketReader& in);
    void OnReceiveMallData(PacketReader& in);
    void OnReceiveResetMallData(PacketReader& in);
    void add(const Entry& entry);
    void setBoughtCount(uint16_t sheet, uint32_t goods, uint16_t count);

    std::map<uint16_t, std::vector<MallGoods>> goodsBySheet_;
};

extern MallData g_MallData;

}  // namespace zav
