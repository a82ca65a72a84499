#include "activity/recharge/RechargeDataProxy.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "activity/activity.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"
#include "login/servers/ServerInfoMgr.h"

#include <algorithm>
#include <cstdlib>

namespace zav {

namespace {

constexpr int kPayForGold = 1;         // a pay type of the billing service
constexpr int64_t kKitOpensIn = 1500;  // milliseconds

constexpr ResultToast kGiftToasts[] = {
    {kAnyCode, 0, 2351, kNewsIcon}, {kAnyCode, 1930, 2352}, {kAnyCode, 1931, 2353},
    {kAnyCode, 1932, 1006},         {kAnyCode, 1933, 2354}, {kAnyCode, 1934, 2355},
};

std::vector<XmlRow> rowsFromOne(XmlRow section, const char* level)
{
    std::vector<XmlRow> rows;
    for (XmlRow row : section)
        if (int(row[level]) > 0) rows.push_back(row);
    return rows;
}

std::optional<PayItem> payItemOf(int level)
{
    const PayVIPVO* row = RechargeDataProxy::getInstance()->getPayVIPVO(level);
    if (!row) return {};
    return PayItem{.name = row->name, .product = row->productId, .price = row->payfor};
}

}  // namespace

// --- tables

PayVIPVO PayVIPVO::read(const XmlRow& row)
{
    return {.level = row["level"],
            .name = row["name"],
            .iconid = row["iconid"],
            .gold = row["gold"],
            .payfor = row["payfor"],
            .productId = row["productId"],
            .unit = row["unit"],
            .viplevel = row["viplevel"]};
}

VIPDesVO VIPDesVO::read(const XmlRow& row)
{
    return {.viplevel = row["viplevel"],
            .prepaid = row["prepaid"],
            .vipexplain = row["vipexplain"],
            .privilegebag = row["privilegebag"],
            .pic = row["pic"],
            .privilegedes = row["privilegedes"],
            .originalcost = row["originalcost"],
            .cost = row["cost"],
            .bagpic = row["bagpic"]};
}

BuyTiliVO BuyTiliVO::read(const XmlRow& row)
{
    BuyTiliVO band{
        .lowtime = row["lowtime"], .hightime = row["hightime"], .usegold = row["usegold"], .getenergy = row["getenergy"]};
    if (band.lowtime == 1) band.lowtime = 0;
    return band;
}

TiliVIPVO TiliVIPVO::read(const XmlRow& row) { return {.viplevel = row["viplevel"], .usetime = row["usetime"]}; }

RechargeDataProxy* RechargeDataProxy::getInstance()
{
    static RechargeDataProxy instance;
    return &instance;
}

RechargeDataProxy::RechargeDataProxy()
{
    PlatformManager::findPayItem = payItemOf;
    loadPayConfig();
    loadVIPConfig();
    loadEnergyConfig();
}

bool RechargeDataProxy::loadPayConfig()
{
    return readTable("Config/pay.dat", [this](XmlRow root) {
        const XmlRow channel = root.child(PlatformManager::getChanneId().c_str());
        payLevels_.read(rowsFromOne(channel, "level"), Repeated::keepsLast, &PayVIPVO::level);
    });
}

bool RechargeDataProxy::loadVIPConfig()
{
    const auto file = XmlFile::open("Config/vip.dat", "无法读取 %s");
    if (file) vipLevels_.read(rowsFromOne(file->root(), "viplevel"), Repeated::keepsLast, &VIPDesVO::viplevel);
    return file.has_value();
}

bool RechargeDataProxy::loadEnergyConfig()
{
    const auto store = [this](XmlRow root) {
        vigourPrices_.read(root.child(2));
        allowances_.read(root.child(3), Repeated::keepsLast, &TiliVIPVO::viplevel);
    };
    return readTable("Config/energy.dat", store, "CONFIG_ENERGY load complete");
}

const PayVIPVO* RechargeDataProxy::getPayVIPVOByProductId(const std::string& productId) const
{
    for (const auto& [level, row] : payLevels_)
        if (row.productId == productId) return &row;
    return nullptr;
}

const BuyTiliVO* RechargeDataProxy::getBuyTiliTimeGold(int purchase) const
{
    const auto band = std::ranges::find_if(
        vigourPrices_, [&](const BuyTiliVO& row) { return row.lowtime <= purchase && purchase < row.hightime; });
    return band == vigourPrices_.end() ? nullptr : &*band;
}

std::vector<const PayVIPVO*> RechargeDataProxy::getAllPayInfos(int vipLevel) const
{
    return payLevels_.select([&](const PayVIPVO& row) { return row.viplevel <= vipLevel; });
}

// --- money

void RechargeDataProxy::payFor(int payLevel)
{
    if (bill_ || kitOpens_[payLevel].isResting()) return;
    bill_.emplace(payLevel);
    engine::observe<std::string>(&*bill_, kBillNumberCame, [this](const auto& number) { onBill(number); });
    engine::log("当前区号 %s", AccountInfoProxy::getAreaId().c_str());
    g_serverMgr.PayForItem(&*bill_, AccountInfoProxy::getAreaId(), hero().id, AccountInfoProxy::getAccountOrUIN(),
                           std::strtoull(AccountInfoProxy::getUserId().c_str(), nullptr, 10), kPayForGold, uint32_t(payLevel),
                           [this] { bill_.reset(); });
}

void RechargeDataProxy::onBill(const std::string& number)
{
    const int level = bill_->selectedpayLevel;
    bill_.reset();
    kitOpens_[level].take(kKitOpensIn);
    PlatformManager::buy(level, number);
}

// --- gift bags

void RechargeDataProxy::cmdBuyVipRightGiftsVec() { request(kBoughtGifts).send(); }
void RechargeDataProxy::cmdBuyVipRightGifts(uint8_t vipLevel) { request(kBuyGift).u8(vipLevel).sendOnce(); }

void RechargeDataProxy::getPacketHandler(NetPacket* packet)
{
    PacketReader in(*packet);
    if (packet->opcode() == kBoughtGifts) {
        const std::vector<uint8_t> levels = in.list(in.u8(), [&] { return in.u8(); });
        boughtGifts_ = {levels.begin(), levels.end()};
    } else {
        const uint16_t result = in.result();
        const int level = in.u8();
        if (toastResult(kGiftToasts, kBuyGift, result, {level})) return;
        boughtGifts_.insert(level);
    }
    engine::post(kVipGiftsChanged);
}

void RechargeDataProxy::clearData()
{
    boughtGifts_.clear();
    bill_.reset();
}

// --- the front door

std::optional<VigourOffer> nextVigourOffer()
{
    const TiliVIPVO* allowance = RechargeDataProxy::getInstance()->getBuyTiliTime(hero().vipLevel);
    const BuyTiliVO* band = RechargeDataProxy::getInstance()->getBuyTiliTimeGold(hero().buyTiliNum + 1);
    if (!allowance || !band || allowance->usetime <= hero().buyTiliNum) return {};
    return VigourOffer{band->usegold, band->getenergy, uint32_t(allowance->usetime - hero().buyTiliNum)};
}

int highestVipLevel() { return RechargeDataProxy::getInstance()->maxVIPLevel(); }

uint32_t goldForVipLevel(int level)
{
    const VIPDesVO* row = RechargeDataProxy::getInstance()->getVIPDesVO(level);
    return row ? row->prepaid : 0;
}

}  // namespace zav
