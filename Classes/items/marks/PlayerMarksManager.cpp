#include "items/marks/PlayerMarksManager.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/merging.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>

namespace zav {

PlayerMarksManager g_PlayerMarksManager;

using enum MarkPlace;

namespace {

enum : uint16_t {
    kList = 111,
    kWear = 119,
    kTakeOff,
    kMoveInBag,
    kDestroyed,
    kWornList,
    kMerge,
    kMoveOnBody,
    kSlotsOpened,
    kMergeAll,
    kFragments = 129,
    kPutAside = 131,
    kTakeBack,
    kReward,
};

constexpr int kExtensionBagFull = 12548, kNoFreeSlot = 12549, kGroupIsWorn = 12550, kBothDevour = 12552;
constexpr int kLogPutAside = 12569, kLogWorn = 12571, kLogTakenOff = 12573, kLogDestroyed = 12574, kNoLog = 0;

constexpr ResultToast kToasts[] = {
    {kWear, 1549, 3023},                           // the slot is closed
    {kWear, 1550, 12570},                          // or taken
    {kWear, 1850, 12572},                          // one of its group is worn
    {kPutAside, 1549, 3023},                       // the slot is closed
    {kPutAside, 1550, 12570},                      // or taken
    {kTakeOff, 1525, 5047},                        // the bag is full
    {kTakeBack, 1525, 5047},                       // the bag is full
    {kMerge, 1559, 12575},                         // not these two
    {PlayerMarksManager::kExchange, 1546, 12566},  // fragments
    {PlayerMarksManager::kExchange, 1547, 12567},  // level
    {PlayerMarksManager::kExchange, 1548, 12568},  // the bag is full
    {PlayerMarksManager::kExchange, 1925, 1002},   // silver
};

bool isRefused(PacketReader& in, uint16_t code) { return toastResult(kToasts, code, in.result()); }

void logMove(const Player_Mark& mark, uint8_t to) { engine::log("from pos=%d, to pos=%d", mark.position, to); }

}  // namespace

// --- what is where

const Player_Mark* PlayerMarksManager::getMarkByUId(uint64_t uid) const
{
    const auto found = marks_.find(uid);
    return found == marks_.end() ? nullptr : &found->second;
}

const Player_Mark* PlayerMarksManager::markAt(MarkPlace place, uint8_t position) const
{
    for (const auto& [uid, mark] : marks_)
        if (mark.place == place && mark.position == position) return &mark;
    return nullptr;
}

const Player_Mark* PlayerMarksManager::getMarkByMarkId(uint32_t markId) const
{
    for (const auto& [uid, mark] : marks_)
        if (mark.place == bag && mark.markId == markId) return &mark;
    return nullptr;
}

const Player_Mark* PlayerMarksManager::markInSlot(uint32_t partnerId, uint8_t slot) const
{
    if (partnerId == kExtensionBag) return markAt(extensionBag, slot);
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    return partner && slot < kMarkSlots ? getMarkByUId(partner->markSlots[slot].uid) : nullptr;
}

int PlayerMarksManager::getBagMarksNum() const
{
    return int(std::ranges::count(marks_, bag, [](const auto& entry) { return entry.second.place; }));
}

int PlayerMarksManager::getFreePos() const { return std::max(kMarkBagSize - getBagMarksNum(), 0); }

int PlayerMarksManager::firstFree(MarkPlace place, uint8_t size) const
{
    for (uint8_t position = 0; position < size; ++position)
        if (!markAt(place, position)) return position;
    return -1;
}

bool PlayerMarksManager::wearsGroupOf(const PlayerPartner& partner, const Player_Mark& mark) const
{
    const MarkTemplate* row = mark.config();
    return row &&
           std::ranges::any_of(row->groups, [&](uint32_t group) { return partner.FindPartnerMarkPosByGroup(group) >= 0; });
}

// --- commands

const Player_Mark* PlayerMarksManager::markForCommand(uint64_t uid) const
{
    const Player_Mark* mark = getMarkByUId(uid);
    if (!mark) engine::showMessage("mark does not exist", "error");
    return mark;
}

bool PlayerMarksManager::mergesWith(const Player_Mark* lying, uint64_t uid, uint32_t partnerId) const
{
    if (lying) CmdSwallowFate(partnerId, uid, lying->uid);
    return lying != nullptr;
}

void PlayerMarksManager::CmdEquipOn(uint64_t uid, uint32_t partnerId, Position slot) const
{
    const Player_Mark* mark = markForCommand(uid);
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    if (!mark || !partner || (slot && mergesWith(markInSlot(partnerId, *slot), uid, partnerId))) return;
    const int to = slot ? *slot : partner->getPartnerFreeMarkPos();
    if (to < 0) return Alert::show(text(kNoFreeSlot));
    if (wearsGroupOf(*partner, *mark)) return Alert::show(text(kGroupIsWorn));
    request(kWear).u64(uid).u32(partnerId).u8(unsigned(to)).send();
}

void PlayerMarksManager::CmdSaveToExtBag(uint64_t uid, Position slot) const
{
    if (!markForCommand(uid) || (slot && mergesWith(markAt(extensionBag, *slot), uid, kExtensionBag))) return;
    const int to = slot ? *slot : getFirstFreeExtBagPos();
    if (to < 0) return Alert::show(text(kExtensionBagFull));
    request(kPutAside).u64(uid).u32(kExtensionBag).u8(unsigned(to)).send();
}

void PlayerMarksManager::moveToBag(uint16_t code, uint64_t uid, uint32_t partnerId, Position inBag) const
{
    if (!markForCommand(uid) || (inBag && mergesWith(getBagMarkByPos(*inBag), uid, partnerId))) return;
    request(code).u64(uid).u32(partnerId).u8(inBag.has_value()).u8(inBag.value_or(0)).send();
}

void PlayerMarksManager::CmdEquipOff(uint64_t uid, uint32_t partnerId, Position inBag) const
{
    if (g_PartnerSystem.getPartner(partnerId)) moveToBag(kTakeOff, uid, partnerId, inBag);
}

void PlayerMarksManager::CmdRemoveFromExtBag(uint64_t uid, Position inBag) const
{
    moveToBag(kTakeBack, uid, kExtensionBag, inBag);
}

void PlayerMarksManager::CmdMoveMark(uint32_t partnerId, uint64_t uid, uint8_t to) const
{
    const Player_Mark* mark = markForCommand(uid);
    if (!mark || mark->position == to) return;
    logMove(*mark, to);
    if (!mergesWith(getBagMarkByPos(to), uid, partnerId)) request(kMoveInBag).u64(uid).u8(mark->position).u8(to).send();
}

void PlayerMarksManager::CmdMoveMarkOnBody(uint64_t uid, uint32_t partnerId, uint8_t to) const
{
    const Player_Mark* mark = markForCommand(uid);
    if (!mark || mark->position == to || (mark->place == worn && !g_PartnerSystem.getPartner(partnerId))) return;
    logMove(*mark, to);
    if (!mergesWith(markInSlot(partnerId, to), uid, partnerId))
        request(kMoveOnBody).u64(uid).u32(partnerId).u8(mark->position).u8(to).send();
}

void PlayerMarksManager::CmdSwallowFate(uint32_t partnerId, uint64_t moved, uint64_t lying) const
{
    const Player_Mark *a = getMarkByUId(moved), *b = getMarkByUId(lying);
    if (!a || !b || a == b || !a->config() || !b->config()) return;
    if (a->config()->kind == MarkKind::devourer && b->config()->kind == MarkKind::devourer)
        return Alert::show(text(kBothDevour));
    PopUpManager::addPopUp(true, engine::make<UIYesNoMsg>(mergeQuestion(*a, *b), [=](bool yes, bool) {
                               if (yes) request(kMerge).u32(partnerId).u64(moved).u64(lying).send();
                           }));
}

void PlayerMarksManager::CmdOnceSwallowAllMarks(bool automatic) const
{
    if (getBagMarksNum() >= 2) request(kMergeAll).u8(automatic).sendOnce();
}

void PlayerMarksManager::CmdMarkExchange(uint32_t markId) const
{
    if (!g_MarkTemplateMgr.GetMarkTpl(markId)) return engine::showMessage("mark template does not exist", "error");
    request(kExchange).u32(markId).sendOnce();
}

// --- changes

// The slots of the partners are the only other record of a mark's place.
void PlayerMarksManager::store(const Player_Mark& mark, uint32_t partnerId)
{
    marks_[mark.uid] = mark;
    g_PartnerSystem.clearPartnerMark(mark.uid);
    if (!mark.config()) engine::log("找不到命格配置信息  -- Id: %u", mark.markId);
    if (mark.position >= (mark.place == bag ? kMarkBagSize : kMarkSlots))
        return engine::log("Mark %llu lies in no slot: position %d", static_cast<unsigned long long>(mark.uid), mark.position);
    PlayerPartner* wearer = mark.place == worn ? g_PartnerSystem.getPartner(partnerId) : nullptr;
    if (wearer) wearer->markSlots[mark.position].uid = mark.uid;
}

void PlayerMarksManager::move(uint64_t uid, MarkPlace place, uint8_t position, uint32_t partnerId)
{
    if (!marks_.contains(uid)) return;
    Player_Mark mark = marks_.at(uid);
    mark.place = place;
    mark.position = position;
    store(mark, partnerId);
}

void PlayerMarksManager::delMark(uint64_t uid)
{
    g_PartnerSystem.clearPartnerMark(uid);
    marks_.erase(uid);
}

void PlayerMarksManager::setFragments(uint32_t count)
{
    fragments_ = count;
    engine::post(kFragmentsChanged);
}

void PlayerMarksManager::logMark(int textId, uint64_t uid) const
{
    const Player_Mark* mark = getMarkByUId(uid);
    if (textId != kNoLog && mark && mark->config()) engine::log("%s", text(textId, mark->config()->name).c_str());
}

void PlayerMarksManager::ClearDatas()
{
    hunt.ClearDatas();
    marks_.clear();
    fragments_ = 0;
    autoMergesUsed_ = 0;
}

// --- replies

void PlayerMarksManager::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (const uint16_t code = packet->opcode()) {
        case kList:
            return OnMarkFateList(in);
        case kWear:
            return onMovedAcross(in, code, worn, kLogWorn);
        case kTakeOff:
            return onMovedAcross(in, code, bag, kLogTakenOff);
        case kPutAside:
            return onMovedAcross(in, code, extensionBag, kLogPutAside);
        case kTakeBack:
            return onMovedAcross(in, code, bag, kNoLog);
        case kMoveInBag:
            return OnMoveMarkRet(in);
        case kDestroyed:
            return OnDestroyMarkRet(in);
        case kWornList:
            return OnEquippingMarkList(in);
        case kMerge:
            return OnSwallowMarkRet(in);
        case kMoveOnBody:
            return OnMoveMarkOnBodyRet(in);
        case kSlotsOpened:
            return OnMarkStateUpdate(in);
        case kMergeAll:
            return OnOnceSwallowAllFatesRet(in);
        case kExchange:
            return OnMarkExchangeRet(in);
        case kFragments:
            return setFragments(in.u32());
        case kReward:
            return OnMarkRewardUpdate(in);
        default:
            return hunt.OnPacket(code, in);
    }
}

void PlayerMarksManager::OnMarkFateList(PacketReader& in)
{
    const auto all = in.list(in.u8(), [&] { return Player_Mark::readListed(in.u64(), in); });
    const uint32_t fragments = in.u32();
    autoMergesUsed_ = in.u8();
    marks_.clear();
    for (const Player_Mark& mark : all) {
        if (mark.place == worn)
            marks_[mark.uid] = mark;  // who wears it comes in a list of its own
        else
            store(mark);
    }
    setFragments(fragments);
    engine::post(kMarksChanged);
}

void PlayerMarksManager::OnEquippingMarkList(PacketReader& in)
{
    const auto readSlot = [&] {
        const uint8_t open = in.u8();
        return PlayerPartner::Slot{open, open ? in.u64() : 0};
    };
    struct Worn {
        uint32_t partnerId;
        std::vector<PlayerPartner::Slot> slots;
    };
    for (const Worn& entry : in.list(in.u8(), [&] { return Worn{in.u32(), in.list(kMarkSlots, readSlot)}; })) {
        PlayerPartner* partner = g_PartnerSystem.getPartner(entry.partnerId);
        if (!partner) break;
        for (size_t i = 0; i < kMarkSlots; ++i) {
            partner->markSlots[i].open = entry.slots[i].open;
            if (entry.slots[i].open) partner->markSlots[i].uid = entry.slots[i].uid;
        }
    }
    engine::post(kMarksChanged);
}

void PlayerMarksManager::OnMarkStateUpdate(PacketReader& in)
{
    PlayerPartner* partner = g_PartnerSystem.getPartner(in.u32());
    const auto open = in.list(kMarkSlots, [&] { return in.u8(); });
    if (!partner) return;
    for (size_t i = 0; i < kMarkSlots; ++i) partner->markSlots[i].open = open[i];
    engine::post(kMarksChanged);
}

// Between the bag and the slots of a partner or of the extension bag.
void PlayerMarksManager::onMovedAcross(PacketReader& in, uint16_t code, MarkPlace to, int logText)
{
    if (isRefused(in, code)) return;
    const uint32_t partnerId = in.u32();
    const uint64_t uid = in.u64();
    const uint8_t position = in.u8();
    in.u8();  // the one that it left
    PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    if ((code == kWear || code == kTakeOff) && !partner) return;
    g_PartnerSystem.clearPartnerMark(uid);  // the slots count even while the mark itself is still to come
    if (code == kWear && position < kMarkSlots) partner->markSlots[position].uid = uid;
    move(uid, to, position, partnerId);
    logMark(logText, uid);
    engine::post(kMarksChanged);
}

void PlayerMarksManager::OnMoveMarkRet(PacketReader& in)
{
    if (isRefused(in, kMoveInBag)) return;
    const uint64_t uid = in.u64();
    in.u8();  // from
    move(uid, bag, in.u8());
    engine::post(kMarksChanged);
}

void PlayerMarksManager::OnMoveMarkOnBodyRet(PacketReader& in)
{
    if (isRefused(in, kMoveOnBody)) return;
    const uint64_t uid = in.u64();
    const uint32_t partnerId = in.u32();
    in.u8();  // from
    const uint8_t to = in.u8();
    if (partnerId != kExtensionBag && !g_PartnerSystem.getPartner(partnerId)) return;
    move(uid, partnerId == kExtensionBag ? extensionBag : worn, to, partnerId);
    engine::post(kMarksChanged);
}

void PlayerMarksManager::OnDestroyMarkRet(PacketReader& in)
{
    if (isRefused(in, kDestroyed)) return;
    const uint64_t uid = in.u64();
    logMark(kLogDestroyed, uid);
    delMark(uid);
    engine::post(kMarksChanged);
}

void PlayerMarksManager::OnSwallowMarkRet(PacketReader& in)
{
    if (isRefused(in, kMerge)) return;
    const uint32_t partnerId = in.u32();
    const uint64_t moved = in.u64(), lying = in.u64();
    const Player_Mark result = Player_Mark::readResult(in.u64(), in);
    delMark(moved);
    delMark(lying);
    store(result, partnerId);
    engine::post(kMarksChanged);
}

// The whole bag anew, place by place.
void PlayerMarksManager::OnOnceSwallowAllFatesRet(PacketReader& in)
{
    if (isRefused(in, kMergeAll)) return;
    const bool namesKeeper = in.flag();
    const auto keeperId = uint32_t(in.u64());
    auto places = in.list(in.u8(), [&] {
        const uint64_t uid = in.u64();
        return uid ? Player_Mark::readResult(uid, in) : Player_Mark();
    });
    std::erase_if(marks_, [](const auto& entry) { return entry.second.place == bag; });
    for (size_t i = 0; i < places.size(); ++i) {
        places[i].place = bag;
        places[i].position = uint8_t(i);
        if (places[i].uid) store(places[i]);
    }
    engine::post(kMarksChanged);
    if (namesKeeper) engine::post(kBagMergedInto, keeperId);
}

void PlayerMarksManager::OnMarkExchangeRet(PacketReader& in)
{
    if (isRefused(in, kExchange)) return;
    Player_Mark mark = Player_Mark::readResult(in.u64(), in);
    setFragments(in.u32());
    mark.place = bag;
    store(mark);
    engine::post(kMarksChanged);
    engine::post(kMarkExchanged);
}

void PlayerMarksManager::OnMarkRewardUpdate(PacketReader& in)
{
    Player_Mark mark = Player_Mark::readListed(in.u64(), in);
    mark.place = bag;
    store(mark);
    engine::post(kMarksChanged);
}

}  // namespace zav
