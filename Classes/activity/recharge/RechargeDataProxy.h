#pragma once
// What money buys: the pay levels of this channel, the VIP levels with their gift bags, and the vigour that gold buys. The
// tables are read when first asked for.
//
// A purchase is real money. payFor() asks for one bill, and only that bill goes to the channel's kit, with the level that it
// was asked for; the gold comes later, from the game server.
#include "core/config/Table.h"
#include "core/data/Throttle.h"
#include "engine/base/Object.h"

#include <map>
#include <optional>
#include <set>

namespace zav {

class NetPacket;

inline constexpr std::string_view kVipGiftsChanged = "bought VIP gifts changed";

struct PayVIPVO {
    uint8_t level;
    std::string name, iconid;
    uint32_t gold;
    float payfor;  // in the channel's currency
    std::string productId, unit;
    uint8_t viplevel;  // from which it is offered
    static PayVIPVO read(const XmlRow& row);
};

struct VIPDesVO {
    uint8_t viplevel;
    uint32_t prepaid;        // gold recharged in all
    std::string vipexplain;  // a "w" ends each privilege
    uint32_t privilegebag;   // an item; 0 = none
    std::string pic, privilegedes;
    uint32_t originalcost, cost;
    std::string bagpic;
    static VIPDesVO read(const XmlRow& row);
};

struct BuyTiliVO {
    uint16_t lowtime, hightime;  // numbers of the day's purchases; the higher one is not included
    uint32_t usegold;
    uint8_t getenergy;
    static BuyTiliVO read(const XmlRow& row);
};

struct TiliVIPVO {
    uint8_t viplevel;
    uint16_t usetime;  // purchases a day
    static TiliVIPVO read(const XmlRow& row);
};

class RechargeDataProxy {
public:
    static constexpr uint16_t kBoughtGifts = 954, kBuyGift = 955;

    static RechargeDataProxy* getInstance();

    bool loadPayConfig();
    bool loadVIPConfig();
    bool loadEnergyConfig();

    // --- null when there is none
    const PayVIPVO* getPayVIPVO(int level) const { return payLevels_.find(uint8_t(level)); }
    const PayVIPVO* getPayVIPVOByProductId(const std::string& productId) const;
    const VIPDesVO* getVIPDesVO(int vipLevel) const { return vipLevels_.find(uint8_t(vipLevel)); }
    const TiliVIPVO* getBuyTiliTime(int vipLevel) const { return allowances_.find(uint8_t(vipLevel)); }
    const BuyTiliVO* getBuyTiliTimeGold(int purchase) const;

    std::vector<const PayVIPVO*> getAllPayInfos(int vipLevel) const;  // that are offered at this level, ascending
    const Table<VIPDesVO, uint8_t>& getAllVIPInfos() const { return vipLevels_; }
    int maxVIPLevel() const { return int(vipLevels_.size()); }

    // --- money
    void payFor(int payLevel);  // nothing while a bill is awaited, or the kit's window for this level is about to open

    // --- gift bags, for gold
    static void cmdBuyVipRightGiftsVec();
    static void cmdBuyVipRightGifts(uint8_t vipLevel);
    const std::set<int>& boughtGifts() const { return boughtGifts_; }

    void getPacketHandler(NetPacket* packet);
    void clearData();

private:
    struct AwaitedBill : engine::Owner {
        explicit AwaitedBill(int level) : selectedpayLevel(level) {}
        const int selectedpayLevel;
    };

    RechargeDataProxy();
    void onBill(const std::string& number);

    Table<PayVIPVO, uint8_t> payLevels_;
    Table<VIPDesVO, uint8_t> vipLevels_;
    Table<TiliVIPVO, uint8_t> allowances_;
    OrderedRows<BuyTiliVO> vigourPrices_;
    std::set<int> boughtGifts_;
    std::optional<AwaitedBill> bill_;
    std::map<int, Throttle> kitOpens_;  // by pay level
};

}  // namespace zav
