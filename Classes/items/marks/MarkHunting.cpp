#include "items/marks/MarkHunting.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "Net/Socket.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"

#include <algorithm>
#include <utility>

namespace zav {

namespace {

enum : uint16_t { kBag = 110, kHosts = 112, kDraw, kPickUp, kSell, kOneKeyHunt, kPickUpAll, kSellAll };

constexpr uint16_t kNoRoom = 1543, kNoSilver = 1544, kReachedLastHost = 1551;  // results
constexpr int kHuntBagFull = 12551, kLastHostLit = 12559, kHuntDone = 12561;

constexpr ResultToast kToasts[] = {
    {kDraw, kNoRoom, kHuntBagFull},
    {kDraw, kNoSilver, kLacksSilver},
    {kPickUp, 1545, 12560},               // the mark bag is full
    {kPickUpAll, 1545, 5047},             // the mark bag is full
    {kOneKeyHunt, 1556, 12562},           // not open yet
    {kOneKeyHunt, 1557, 12563},           // no more today
    {MarkHunting::kCallUp, 1552, 1006},   // gold
    {MarkHunting::kCallUp, 1553, 12576},  // VIP level
    {MarkHunting::kCallUp, 1554, 12577},  // no more today
    {MarkHunting::kCallUp, 1555, 12578},  // lit already
};
// Why a one-key hunt stopped; told after its draws were shown.
constexpr ResultToast kOutcomes[] = {
    {kOneKeyHunt, 0, kHuntDone, kNewsIcon},
    {kOneKeyHunt, kNoRoom, kHuntBagFull},
    {kOneKeyHunt, kNoSilver, kLacksSilver},
    {kOneKeyHunt, kReachedLastHost, kLastHostLit, kNewsIcon},
};

bool isRefused(PacketReader& in, uint16_t code) { return toastResult(kToasts, code, in.result()); }

}  // namespace

// --- what there is

std::vector<const Player_Mark*> MarkHunting::bag() const
{
    std::vector<const Player_Mark*> shown;
    for (const Player_Mark& mark : bag_)
        if (std::ranges::count(waiting_, mark.uid, &SingleHuntMarkData::uid) == 0) shown.push_back(&mark);
    return shown;
}

const Player_Mark* MarkHunting::FindMarkInTmpBag(uint64_t uid) const
{
    const auto found = std::ranges::find(bag_, uid, &Player_Mark::uid);
    return found == bag_.end() ? nullptr : &*found;
}

void MarkHunting::RemoveFromTmpBag(uint64_t uid, std::string_view announcement)
{
    const Player_Mark* mark = FindMarkInTmpBag(uid);
    if (!mark) return;
    engine::post(announcement, *mark);
    std::erase_if(bag_, [uid](const Player_Mark& one) { return one.uid == uid; });
}

void MarkHunting::focusOn(int host)
{
    if (!hosts_.contains(host)) return;
    for (auto& [number, state] : hosts_) state.hasFocus = number == host;
}

void MarkHunting::ClearDatas()
{
    hosts_.clear();
    bag_.clear();
    wantsAutoMerge = false;
    EndOnceHunt();
}

// --- commands

bool MarkHunting::isFree() const
{
    if (isBusy()) engine::log("正在一键猎命..");
    return !isBusy();
}

bool MarkHunting::mayDraw() const
{
    if (!isFree()) return false;
    if (bag_.size() >= kBagSize) Alert::show(text(kHuntBagFull));
    return bag_.size() < kBagSize;
}

void MarkHunting::CmdHuntFate(int host) const
{
    if (!mayDraw()) return;
    if (!hosts_.contains(host)) return engine::log("找不到主播,逻辑错误!");
    if (hosts_.at(host).isLit) request(kDraw).u8(unsigned(host)).send();
}

void MarkHunting::CmdPickupFate(uint64_t uid) const
{
    if (mayEmpty()) request(kPickUp).u64(uid).send();
}

void MarkHunting::CmdSelloutFate(uint64_t uid) const
{
    if (mayEmpty()) request(kSell).u64(uid).send();
}

void MarkHunting::CmdOncePickupFate() const
{
    if (mayEmpty()) request(kPickUpAll).sendOnce();
}

void MarkHunting::CmdOnceSelloutFate() const
{
    if (mayEmpty()) request(kSellAll).sendOnce();
}

void MarkHunting::CmdCallupHost() const
{
    if (isFree()) request(kCallUp).u8(kCalledHost).sendOnce();
}

// --- the one-key hunt

void MarkHunting::CmdOnceHuntFate()
{
    if (!mayDraw()) return;
    engine::log("开始一键猎命");
    outcome_.reset();
    isRequested_ = request(kOneKeyHunt).send();  // not once: a refused draw ends the hunt, and then no reply comes
    engine::observe(this, kGameServerClosed, [this] { EndOnceHunt(); });
    onMissedReply(this, kOneKeyHunt, [this] { EndOnceHunt(); });
}

void MarkHunting::showNextDraw()
{
    if (isRequested_ || waiting_.empty()) return;
    const SingleHuntMarkData draw = std::move(waiting_.front());
    waiting_.pop_front();
    engine::post(kHuntChanged);
    engine::post(kMarkDrawn, draw);
    if (waiting_.empty()) OnUIOnceHuntMarksAniFinished();
}

void MarkHunting::OnUIOnceHuntMarksAniFinished()
{
    const bool makesRoom = outcome_ == kNoRoom && wantsAutoMerge;
    if (outcome_ && !makesRoom) toastResult(kOutcomes, kOneKeyHunt, *outcome_);
    EndOnceHunt();
    if (makesRoom || (mergesAutomatically() && !g_PlayerMarksManager.isFull())) CmdOncePickupFate();
}

void MarkHunting::EndOnceHunt()
{
    isRequested_ = false;
    outcome_.reset();
    waiting_.clear();
    engine::stopObserving(this);
    engine::post(kHuntChanged);
}

bool MarkHunting::mergesAutomatically() const
{
    const MarkVipFuncTemplate* comfort = g_MarkTemplateMgr.GetMarkVipFuncTpl(HuntComfort::autoMerge);
    return wantsAutoMerge && comfort && MarkTemplateMgr::IsVipFuncOpen(*comfort, hero().vipLevel, hero().level) &&
           (comfort->uses == -1 || g_PlayerMarksManager.autoMergesUsed() < comfort->uses);
}

// --- replies

void MarkHunting::OnPacket(uint16_t code, PacketReader& in)
{
    switch (code) {
        case kBag:
            return OnTmpBagMarkList(in);
        case kHosts:
            return OnMarkHostList(in);
        case kDraw:
            return OnHuntFateRet(in);
        case kPickUp:
            return OnPickupFateRet(in);
        case kSell:
            return OnSelloutFateRet(in);
        case kOneKeyHunt:
            return OnOnceHuntFateRet(in);
        case kPickUpAll:
            return OnOncePickupFateRet(in);
        case kSellAll:
            return OnOnceSelloutFateRet(in);
        case kCallUp:
            return OnCallupHostRet(in);
    }
}

void MarkHunting::OnTmpBagMarkList(PacketReader& in)
{
    bag_ = in.list(in.u8(), [&] { return Player_Mark::readListed(in.u64(), in); });
    for (Player_Mark& mark : bag_) mark.experience = 0;
    engine::post(kHuntChanged);
}

void MarkHunting::OnMarkHostList(PacketReader& in)
{
    const auto all = in.list(in.u8(), [&] { return MarkHosts::value_type{in.u8(), Mark_Host{in.flag(), in.flag()}}; });
    hosts_ = {all.begin(), all.end()};
    engine::post(kHuntChanged);
}

void MarkHunting::OnHuntFateRet(PacketReader& in)
{
    if (isRefused(in, kDraw)) {
        isRequested_ = false;
        return;
    }
    const bool isOneKey = in.flag();
    const uint8_t host = in.u8();
    const bool staysLit = in.flag(), lightsNext = in.flag();
    const uint8_t focus = in.u8();
    const Player_Mark mark{.uid = in.u64(), .markId = in.u32(), .position = in.u8(), .level = 1};

    const SingleHuntMarkData draw{host, uint8_t(lightsNext && host < kLastHost ? host + 1 : host), mark.uid, hosts_};
    if (hosts_.contains(host)) hosts_[host].isLit = staysLit;
    if (lightsNext && hosts_.contains(host + 1)) hosts_[host + 1].isLit = true;
    focusOn(focus);
    bag_.push_back(mark);
    if (isOneKey && isRequested_) return waiting_.push_back(draw);

    engine::post(kHuntChanged);
    engine::post(kMarkDrawn, draw);
    if (!isOneKey && draw.host != kLastHost && draw.reachedHost == kLastHost) Alert::show(text(kLastHostLit), 3, kNewsIcon);
}

void MarkHunting::OnOnceHuntFateRet(PacketReader& in)
{
    const uint16_t result = in.result();
    engine::log("一键猎命返回:%d", result);
    const bool wasRequested = std::exchange(isRequested_, false);
    outcome_ = result;
    if (toastResult(kToasts, kOneKeyHunt, result) && wasRequested && waiting_.empty())
        toastResult(kOutcomes, kOneKeyHunt, result);
}

// What follows the uid depends on the kind of the mark.
void MarkHunting::OnPickupFateRet(PacketReader& in)
{
    if (isRefused(in, kPickUp)) return;
    const uint64_t uid = in.u64();
    const Player_Mark* drawn = FindMarkInTmpBag(uid);
    if (!drawn) return;
    if (g_MarkTemplateMgr.isFragment(drawn->markId)) {
        g_PlayerMarksManager.setFragments(in.u32());
    } else {
        Player_Mark mark = Player_Mark::readListed(uid, in);
        mark.place = MarkPlace::bag;
        g_PlayerMarksManager.store(mark);
    }
    RemoveFromTmpBag(uid, kMarkPickedUp);
    engine::post(kHuntChanged);
    engine::post(kMarksChanged);
}

void MarkHunting::OnOncePickupFateRet(PacketReader& in)
{
    if (isRefused(in, kPickUpAll)) return;
    const uint32_t fragments = in.u32();
    in.list(in.u8(), [&] { return in.u64(); });  // not needed
    const auto moves =
        in.list(in.u8(), [&] { return Player_Mark{.uid = in.u64(), .place = MarkPlace(in.u8()), .position = in.u8()}; });

    for (const Player_Mark& move : moves) {
        const Player_Mark* drawn = FindMarkInTmpBag(move.uid);
        if (!drawn) continue;
        Player_Mark mark = *drawn;
        mark.place = MarkPlace::bag;
        mark.position = move.position;
        g_PlayerMarksManager.store(mark);
        RemoveFromTmpBag(move.uid, kMarkPickedUp);
    }
    for (const Player_Mark& mark : std::vector(bag_))
        if (g_MarkTemplateMgr.isFragment(mark.markId)) RemoveFromTmpBag(mark.uid, kMarkPickedUp);
    g_PlayerMarksManager.setFragments(fragments);
    engine::post(kHuntChanged);
    engine::post(kMarksChanged);
    engine::post(kAllMarksPickedUp);
}

void MarkHunting::OnSelloutFateRet(PacketReader& in)
{
    if (isRefused(in, kSell)) return;
    RemoveFromTmpBag(in.u64(), kMarkSold);
    engine::post(kHuntChanged);
}

void MarkHunting::OnOnceSelloutFateRet(PacketReader& in)
{
    for (const uint64_t uid : in.list(in.u8(), [&] { return in.u64(); })) RemoveFromTmpBag(uid, kMarkSold);
    engine::post(kHuntChanged);
}

void MarkHunting::OnCallupHostRet(PacketReader& in)
{
    if (isRefused(in, kCallUp)) return;
    const uint8_t host = in.u8();
    g_PlayerMarksManager.setFragments(in.u32());
    if (host != kCalledHost || !hosts_.contains(host)) return;
    hosts_[host].isLit = true;
    focusOn(host);
    engine::post(kHuntChanged);
}

}  // namespace zav
