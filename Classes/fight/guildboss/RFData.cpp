/*
 * Keeps the client's picture of the guild boss in g_RFData and exchanges it with the server.
 * Requests are static and change nothing here; getPacket sends each reply or push to its handler,
 * which reads the packet, stores the result and then posts a notification or opens a window.
 * Between packets passSecond moves the week on by itself when the countdown runs out. Both ways of
 * changing the period meet in beginPeriod, which keeps them from counting it twice.
 */
#include "fight/guildboss/RFData.h"

#include "Components/questions/toastResult.h"
#include "Net/messages/BattleReport.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "fight/guildboss/RFAuctionFrame.h"
#include "fight/guildboss/RFChallenge.h"
#include "map/scene/MapScene.h"

#include <utility>

namespace zav {

using engine::post;

RFData g_RFData;

namespace {

enum PeriodOver : uint8_t { kAttacksOver, kAuctionOver };
constexpr ResultToast kToasts[] = {{kAnyCode, kAnyRefusal, kErrorCode}};

// Each damage is followed by a number that nothing shows.
uint32_t readDamage(PacketReader& in)
{
    const uint32_t damage = in.u32();
    in.u16();
    return damage;
}

std::map<uint16_t, std::vector<uint8_t>> readProgress(PacketReader& in)
{
    std::map<uint16_t, std::vector<uint8_t>> progress;
    for (int groups = in.u8(); groups > 0; --groups) {
        const uint16_t group = in.u16();
        progress[group] = in.list(in.u8(), [&] {
            in.u8();  // its kind; only the order counts
            return in.u8();
        });
    }
    return progress;
}

std::vector<std::pair<uint8_t, stRankInfo>> readRanks(PacketReader& in)
{
    // Braces evaluate their parts from left to right, so position, name and damage are read in the
    // order of the packet. Call parentheses would not promise that.
    return in.list(in.u8(), [&] { return std::pair{in.u8(), stRankInfo{.name = in.text(), .damage = readDamage(in)}}; });
}

stRFAttacks readAttacks(PacketReader& in)
{
    return {.damage = readDamage(in), .cooldown = Deadline::in(in.u32()), .freeLeft = in.u8(), .bought = in.u8()};
}

// The caller supplies the item id, because a price change names an item by its index alone, while
// the full list sends the id ahead of the prices.
stRFAuctionInfo readPrices(PacketReader& in, uint32_t itemId)
{
    return {.itemId = itemId, .bidFlag = in.u8(), .price = in.u32(), .nextPrice = in.u32()};
}

}  // namespace

uint8_t stRFBaseInfo::progressOf(uint16_t group, size_t need) const
{
    const auto found = progress.find(group);
    return found != progress.end() && need < found->second.size() ? found->second[need] : 0;
}

// --- requests

void RFData::enter() { request(kInfo).look(); }
void RFData::sendRFInfo() { request(kInfo).send(); }
void RFData::sendRFAttack(eRFAttack_Type type) { request(kAttack).u8(unsigned(type)).sendOnce(); }
void RFData::sendRFAuctionInfo() { request(kAuctionInfo).look(); }
void RFData::sendRFAuction(uint8_t index) { request(kBid).u8(index).sendOnce(); }
void RFData::sendRFExit() { request(kExit).send(); }

// --- replies and pushes

void RFData::getPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    const uint16_t code = packet->opcode();
    // Only codes below kExit begin with a result. The test of the code comes first so that a push
    // keeps its first byte for its handler. A reply that toastResult deals with ends here and
    // leaves the state as it was.
    if (code < kExit && toastResult(kToasts, code, in.result())) return;
    switch (code) {
        case kInfo:
            return getRFInfo(in);
        case kAttack:
            return getRFAttack(in);
        case kAuctionInfo:
            return getRFAuctionInfo(in);
        case kBid:
            return getRFAuctionChange(in, "获得 宝物竞拍 竞拍 异常");
        case kHitPoints:
            return getRFBossHpChange(in);
        case kRanking:
            return getRFRankChange(in);
        case kPrice:
            return getRFAuctionChange(in, "获得 宝物竞拍 价格变化 异常");
        case kPeriodOver:
            return getRFStatusEndChange(in);
    }
}

void RFData::getRFInfo(PacketReader& in)
{
    stRFBaseInfo info{.status = RFStatus(in.u8()),
                      .countdown = Deadline::in(in.u32()),
                      .progress = readProgress(in),
                      .currentGroup = in.u16(),
                      .hitPoints = in.u32(),
                      .maxHitPoints = in.u32()};
    // Of two ranks with the same position the first stays.
    for (const auto& rank : readRanks(in)) info.ranking.insert(rank);
    info.own = readAttacks(in);

    // This also empties the auction and the contribution, so it has to come before the new info is
    // stored.
    ClearData();
    info_ = std::move(info);
    if (!RFChallenge::live())
        isWished(kInfo) ? void(RFChallenge::openOnce()) : sendRFExit();  // or the server believes him there
    else if (info_.currentGroup != 0)
        post(kGuildBossTold);
}

void RFData::getRFAttack(PacketReader& in)
{
    // The attacks stand before the report in the packet. They are stored even when there is no map
    // scene to show the fight in.
    const stRFAttacks own = readAttacks(in);
    const FightMsgVO report = FightMsgVO::read(in);
    info_.own = own;
    if (g_MapScene) g_MapScene->startFight(report, false);
    post(kGuildBossChanged);
}

void RFData::getRFAuctionInfo(PacketReader& in)
{
    in.u32();  // of no use
    const uint32_t contribution = in.u32();
    auction_ = in.list(in.u8(), [&] { return readPrices(in, in.u32()); });
    contribution_ = contribution;
    if (RFAuctionFrame::live())
        post(kGuildAuctionTold);
    else if (isWished(kAuctionInfo))
        RFAuctionFrame::openOnce();
}

void RFData::getRFAuctionChange(PacketReader& in, const char* complaint)
{
    const uint8_t index = in.u8();
    const bool isListed = index < auction_.size();
    // An index outside the list is still read to its end, with 0 as its item, because the
    // contribution that follows is valid either way. With three items, index 3 is the first such
    // case.
    const stRFAuctionInfo item = readPrices(in, isListed ? auction_[index].itemId : 0);
    contribution_ = in.u32();
    if (isListed)
        auction_[index] = item;
    else
        engine::log("%s", complaint);
    post(kGuildAuctionChanged);
}

void RFData::getRFBossHpChange(PacketReader& in)
{
    const uint32_t left = in.u32(), most = in.u32();
    info_.hitPoints = left;
    info_.maxHitPoints = most;
    post(kGuildBossChanged);
}

void RFData::getRFRankChange(PacketReader& in)
{
    // Overwrites the positions that are told and leaves the others standing, unlike getRFInfo,
    // which starts from an empty ranking.
    for (const auto& [position, rank] : readRanks(in)) info_.ranking[position] = rank;
    post(kGuildBossChanged);
}

// Each counts only for the window of its period.
void RFData::getRFStatusEndChange(PacketReader& in)
{
    const uint8_t kind = in.u8();
    if (kind == kAttacksOver && RFChallenge::live()) {
        beginPeriod(RFStatus::auction);
        post(kGuildBossChanged);
    } else if (kind == kAuctionOver && RFAuctionFrame::live()) {
        beginPeriod(RFStatus::rest);
        post(kGuildAuctionOver);
        post(kGuildBossChanged);
    }
}

// --- time

// It lasts from the end of the last one on. Our own countdown and the server may both tell it.
void RFData::beginPeriod(RFStatus period)
{
    // The exchange yields the old status, so a second report of the same period changes nothing.
    // Otherwise its length would be added to the countdown twice.
    if (std::exchange(info_.status, period) != period) info_.countdown = info_.countdown.then(g_RFConfig.lengthOf(period));
}

void RFData::passSecond()
{
    // The status comes from the server as a bare byte, and lengthOf uses it as an index, so a
    // value past auction is left alone. Auction wraps round to rest. A new attack period asks for
    // fresh info, since the boss and the hero's attacks are known to the server alone.
    if (info_.countdown.isOver() && info_.status <= RFStatus::auction) {
        beginPeriod(info_.status == RFStatus::auction ? RFStatus::rest : RFStatus(int(info_.status) + 1));
        if (info_.status == RFStatus::attack) sendRFInfo();
    }
    post(kGuildBossSecondPassed);
    if (info_.currentGroup != 0 || info_.status == RFStatus::rest) post(kGuildBossChanged);
}

}  // namespace zav
