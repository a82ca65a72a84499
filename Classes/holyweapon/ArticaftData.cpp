// What is held, the requests, and which reader gets a packet.
#include "holyweapon/ArticaftData.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "Net/messages/awaitedReplies.h"
#include "engine/base/Notifications.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>
#include <functional>

namespace zav {

ArticaftData g_ArticaftData;

namespace {

constexpr uint16_t kWeaponList = 900, kSlots = 901, kWear = 903, kTakeOff = 904, kInlay = 906, kTakeOut = 911, kLock = 918,
                   kWashList = 925;
constexpr uint16_t kExtraValuePush = 910, kSlotsPush = 912, kGemsPush = 914, kWeaponPush = 915, kWashStonesPush = 924;
constexpr uint16_t kWashingNotOpen = 1943;
constexpr uint32_t kHitPoints = 4;  // an attribute type

// clang-format off
constexpr ResultToast kToasts[] = {
    {kDrawWeapon, 1647, 5027}, {kDrawWeapon, 1648, 5028}, {kDrawWeapon, 1649, 1006}, {kDrawWeapon, 1650, 5029},
    {kDrawWeapon, 1651, 5030},
    {kWear, 1630, 5031}, {kWear, 1631, 5032}, {kWear, 1632, 5033}, {kWear, 1633, 5034}, {kWear, 1634, 5035},
    {kTakeOff, 1635, 5036}, {kTakeOff, 1636, 5037}, {kTakeOff, 1637, 5038},
    {kFeedWeapon, 1638, 5043}, {kFeedWeapon, 1639, 5044},
    {kInlay, 1640, 5032}, {kInlay, 1641, 5039}, {kInlay, 1645, 5040}, {kInlay, 1652, 5041},
    {kComposeGems, 1643, 5039}, {kComposeGems, 1644, 5045}, {kComposeGems, kAnyRefusal, 5046, kWarningIcon},
    {kBuyGem, 1645, 5047}, {kBuyGem, 1646, 1006},
    {kTakeOut, 1642, 5042},
    {kWash, 1940, 5048}, {kWash, 1941, 5049}, {kWash, 1942, 5050},
    {kKeepWash, 1940, 5048}, {kKeepWash, 1941, 5049}, {kKeepWash, 1942, 5050},
    {kGiveUpWash, 1940, 5048}, {kGiveUpWash, 1941, 5049}, {kGiveUpWash, 1942, 5050},
};
// clang-format on

bool isRefused(uint16_t code, uint16_t result)
{
    if (code == kWash && result == kWashingNotOpen)
        Alert::show(formatText("洗练功能%d级开启", g_HolyTemplateMgr.refineOpenLevel));
    return toastResult(kToasts, code, result);
}

template <class Map>
auto* findIn(Map& records, uint64_t uid)
{
    const auto found = records.find(uid);
    return found == records.end() ? nullptr : &found->second;
}

template <class Order>
std::vector<ElementStone> sorted(const std::map<uint64_t, ElementStone>& gems, Order order)
{
    std::vector<ElementStone> stacks;
    for (const auto& [uid, stack] : gems) stacks.push_back(stack);
    const auto rank = [](const ElementStone& stack) {
        const hwGemTemplate* gem = stack.config();
        return std::pair(gem ? gem->gemlevel : 0, stack.gemId);
    };
    std::stable_sort(stacks.begin(), stacks.end(), [&](const auto& a, const auto& b) { return order(rank(a), rank(b)); });
    return stacks;
}

}  // namespace

ArticaftData::ArticaftData()
{
    engine::observe(this, kPartnerJoined, [this] { setRoleQuery(false); });
}

void ArticaftData::ClearDatas()
{
    weapons_.clear();
    gems_.clear();
    draws_ = {};
    washStoneCount = goldHolyCount = exRatioA_ = exRatioB_ = 0;
    hwListLoaded = slotsAsked = gemListLoaded = forgeInfoLoaded = false;
}

// --- what is held

const PlayerHolyWeapon* ArticaftData::GetHW(uint64_t uid) const { return findIn(weapons_, uid); }

PlayerHolyWeapon* ArticaftData::weapon(uint64_t uid) { return findIn(weapons_, uid); }

const HolyWeaponTemplate* ArticaftData::templateOf(uint64_t uid) const
{
    const PlayerHolyWeapon* held = GetHW(uid);
    return held ? held->config() : nullptr;
}

int ArticaftData::GetBagHWCount() const
{
    return int(std::ranges::count_if(weapons_, [](const auto& entry) { return entry.second.partnerId == 0; }));
}

int ArticaftData::GetFreeHWBagPosNum() const { return std::max(kWeaponBagSize - GetBagHWCount(), 0); }

uint32_t ArticaftData::CalcHwExAttr(uint64_t uid, uint32_t partnerId) const
{
    const HolyWeaponTemplate* row = templateOf(uid);
    if (!row || (row->addattr == kHitPoints && !g_PartnerSystem.getPartner(partnerId))) return 0;
    const uint32_t ratio = row->addattr == kHitPoints ? exRatioB_ : exRatioA_;
    return uint32_t(float(GetHW(uid)->CalcTotalElement()) * row->addattrgrow * float(ratio) / 10000);
}

const ElementStone* ArticaftData::GetStone(uint64_t uid) const { return findIn(gems_, uid); }

const ElementStone* ArticaftData::LookupStoneById(uint32_t gemId) const
{
    for (const auto& [uid, stack] : gems_)
        if (stack.gemId == gemId) return &stack;
    return nullptr;
}

int ArticaftData::GetFreeStoneBagPosNum() const { return std::max(kGemBagSize - GetBagStoneCount(), 0); }

bool ArticaftData::CanAddStone(const std::map<uint32_t, uint32_t>& countsByGemId) const
{
    const auto needsAPlace = [this](const auto& entry) { return !LookupStoneById(entry.first); };
    return std::ranges::count_if(countsByGemId, needsAPlace) <= GetFreeStoneBagPosNum();
}

std::vector<ElementStone> ArticaftData::gemsAscending() const { return sorted(gems_, std::less()); }

std::vector<ElementStone> ArticaftData::gemsDescending() const { return sorted(gems_, std::greater()); }

bool ArticaftData::drawPending() { return isAwaited(kDrawWeapon); }

// --- requests

void ArticaftData::askForMissingWeapons()
{
    if (hwListLoaded) return;
    CmdAskHWList();
    CmdAskHWWashList();
}

void ArticaftData::CmdAskHWList() { request(kWeaponList).send(); }

void ArticaftData::CmdAskHWWashList() { request(kWashList).send(); }

void ArticaftData::CmdAskRoleEquippingHW() { request(kSlots).send(); }

void ArticaftData::CmdAskStoneList() { request(kGemList).send(); }

void ArticaftData::CmdOpenGemShop() { request(kGemList).look(); }

void ArticaftData::CmdAskGenerateInfo() { request(kForge).look(); }
void ArticaftData::refreshForge() { request(kForge).send(); }

void ArticaftData::CmdGenerateHW(uint8_t drawType, DrawMode mode)
{
    request(kDrawWeapon).u8(drawType).u8(unsigned(mode)).sendOnce();
}

void ArticaftData::CmdEquipOnHW(uint64_t uid, uint32_t partnerId, uint8_t slot)
{
    request(kWear).u64(uid).u32(partnerId).u8(slot).send();
}

void ArticaftData::CmdEquipOffHW(uint32_t partnerId, uint8_t slot) { request(kTakeOff).u32(partnerId).u8(slot).send(); }

void ArticaftData::CmdHWLockInfo(uint64_t uid, bool lock) { request(kLock).u64(uid).u8(lock).send(); }

void ArticaftData::CmdHolyweaponHolyCompose(uint64_t target, const std::vector<uint64_t>& food)
{
    const auto write = [](Request& out, uint64_t uid) { out.u64(uid); };
    request(kFeedWeapon).u64(target).u8(unsigned(food.size())).list(food, write).sendOnce();
}

void ArticaftData::CmdHwInlayStone(uint64_t weapon, uint64_t stack, uint8_t hole)
{
    request(kInlay).u64(weapon).u64(stack).u8(hole).send();
}

void ArticaftData::CmdHwUnInlayStone(uint64_t weapon, uint8_t hole) { request(kTakeOut).u64(weapon).u8(hole).send(); }

void ArticaftData::CmdStoneCompose(uint64_t stack, uint32_t gemsUsed)
{
    const ElementStone* held = GetStone(stack);
    if (held && held->count >= gemsUsed) request(kComposeGems).u64(stack).u32(gemsUsed).sendOnce();
}

void ArticaftData::CmdStoneBuy(uint32_t gemId) { request(kBuyGem).u32(gemId).sendSteadily(); }

void ArticaftData::CmdWashStoneInfo(uint64_t uid, uint8_t times, const std::vector<bool>& lockOfEachAttribute)
{
    const auto write = [](Request& out, bool isLocked) { out.u8(isLocked); };
    request(kWash).u64(uid).u8(times).u8(unsigned(lockOfEachAttribute.size())).list(lockOfEachAttribute, write).sendOnce();
}

void ArticaftData::CmdKeepWashStoneInfo(uint64_t uid, uint8_t result) { request(kKeepWash).u64(uid).u8(result).sendOnce(); }

void ArticaftData::CmdGiveupWashStoneInfo(uint64_t uid) { request(kGiveUpWash).u64(uid).sendOnce(); }

// --- replies and pushes

void ArticaftData::OnPacket(NetPacket* packet)
{
    enum Begins { atOnce, withResult };  // a reader gets what follows a result of 0
    struct Reader {
        uint16_t code;
        Begins begins;
        void (ArticaftData::*read)(PacketReader&);
    };
    static constexpr Reader kReaders[] = {
        {kWeaponList, atOnce, &ArticaftData::OnAskHWList},
        {kSlots, atOnce, &ArticaftData::OnAskRoleEquippingHWList},
        {kDrawWeapon, withResult, &ArticaftData::OnHwGenerateRet},
        {kWear, withResult, &ArticaftData::OnHwEquipOnRet},
        {kTakeOff, withResult, &ArticaftData::OnHwEquipOffRet},
        {kFeedWeapon, withResult, &ArticaftData::OnHwComposeRet},
        {kInlay, withResult, &ArticaftData::OnHwInlayRet},
        {kGemList, atOnce, &ArticaftData::OnAskStoneList},
        {kComposeGems, withResult, &ArticaftData::OnStoneComposeRet},
        {kBuyGem, withResult, &ArticaftData::OnShopBuyStoneRet},
        {kExtraValuePush, atOnce, &ArticaftData::OnUpdateExAttrValue},
        {kTakeOut, withResult, &ArticaftData::OnHwUnInlayRet},
        {kSlotsPush, atOnce, &ArticaftData::OnHwSlotOpenStateUpdate},
        {kForge, atOnce, &ArticaftData::OnHwAskGenerateInfo},
        {kGemsPush, atOnce, &ArticaftData::OnStoneUpdate},
        {kWeaponPush, atOnce, &ArticaftData::OnHWNewAdd},
        {kWash, withResult, &ArticaftData::OnWASHSTONE},
        {kKeepWash, withResult, &ArticaftData::OnSAVEWASHSTONE},
        {kLock, atOnce, &ArticaftData::OnHWLOCKINFO},  // reads its result itself
        {kGiveUpWash, withResult, &ArticaftData::OnGIVEUPWASHSTONE},
        {kWashStonesPush, atOnce, &ArticaftData::OnWashStoneUpdate},
        {kWashList, atOnce, &ArticaftData::OnAskHWWashList},
    };
    const Reader* reader = std::ranges::find(kReaders, packet->opcode(), &Reader::code);
    if (reader == std::end(kReaders)) return;
    PacketReader in(*packet);
    if (reader->begins == withResult && isRefused(reader->code, in.result())) return;
    (this->*reader->read)(in);
}

}  // namespace zav
