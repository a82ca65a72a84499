// What the server tells of weapons: who wears them, feeding, the forge, washing.
#include "Net/PacketIo.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/forge/ArticaftForge.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>
#include <utility>

namespace zav {

using engine::post;

namespace {

using Slots = decltype(PlayerPartner::holyWeaponSlots);
constexpr uint8_t kBronzeFurnace = 1, kGoldFurnace = 3;  // draw types

HolyRandAttr readNumbers(PacketReader& in)
{
    return {.bagId = in.u32(), .attrType = in.u8(), .value = in.u32(), .elementType = in.u8(), .elementNeed = in.u32()};
}

enum class Bonus { absent, sent };  // a new weapon has no gems
std::vector<HolyRandAttr> readAttributes(PacketReader& in, Bonus bonus)
{
    return in.list(in.u8(), [&] {
        HolyRandAttr attribute = readNumbers(in);
        if (bonus == Bonus::sent) attribute.bonusValue = in.u32();
        attribute.color = in.text();
        return attribute;
    });
}

WashResults readWashResults(PacketReader& in)
{
    WashResults results;
    for (int index = 0, count = in.u8(); index < count; ++index)
        results[index] = in.list(in.u8(), [&] {
            WashStoneItems item{readNumbers(in), in.flag()};
            item.color = in.text();
            return item;
        });
    return results;
}

PlayerHolyWeapon readHead(PacketReader& in)
{
    return {.uid = in.u64(),
            .templateId = in.u32(),
            .partnerId = in.u32(),
            .exp = in.u32(),
            .level = in.u32(),
            .exAttrType = in.u8(),
            .exAttrValue = in.u32()};
}

PlayerHolyWeapon readListed(PacketReader& in)
{
    PlayerHolyWeapon weapon = readHead(in);
    weapon.locked = in.flag();
    weapon.washState = in.u8();
    weapon.gemValue = in.u32();
    weapon.randAttrs = readAttributes(in, Bonus::sent);
    for (uint32_t& gem : weapon.gemIds) gem = in.u32();
    return weapon;
}

PlayerHolyWeapon readDrawn(PacketReader& in)
{
    PlayerHolyWeapon weapon{.uid = in.u64(), .templateId = in.u32(), .exp = in.u32(), .level = in.u32()};
    weapon.partnerId = in.u32();
    weapon.randAttrs = readAttributes(in, Bonus::absent);
    return weapon;
}

PlayerPartner::Slot* slotOf(uint32_t partnerId, size_t slot)
{
    PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    return partner && slot < partner->holyWeaponSlots.size() ? &partner->holyWeaponSlots[slot] : nullptr;
}

Deadline midnight() { return Deadline::in(kSecondsADay - int64_t(Util::getSecondNow())); }

struct DrawCounters {  // as they stand after a draw
    uint8_t freeLeft;
    uint32_t drawCount, countdown;

    void storeIn(ForgeDraws& today, uint8_t drawType, DrawMode mode) const
    {
        today.freeDrawsLeft = freeLeft;
        if (mode == DrawMode::gold) ++today.goldDrawsDone;
        if (mode == DrawMode::free && freeLeft == 0 && drawType != kGoldFurnace)
            today.drawCountdown = midnight();
        else if (mode == DrawMode::free || drawType != kBronzeFurnace)
            today.drawCountdown = Deadline::in(countdown);
    }
};

}  // namespace

// --- the weapons

void ArticaftData::OnAskHWList(PacketReader& in)
{
    const auto listed = in.list(in.u32(), [&] { return readListed(in); });
    const uint32_t ratioA = in.u32(), ratioB = in.u32(), washStones = in.u32();
    weapons_.clear();
    for (const PlayerHolyWeapon& one : listed) weapons_[one.uid] = one;
    exRatioA_ = ratioA;
    exRatioB_ = ratioB;
    washStoneCount = washStones;
    hwListLoaded = true;
    post(kWeaponsListed);
    post(kWeaponsChanged);
}

void ArticaftData::OnHWNewAdd(PacketReader& in)
{
    PlayerHolyWeapon added = readHead(in);
    added.randAttrs = readAttributes(in, Bonus::absent);
    weapons_[added.uid] = added;
    post(kWeaponsChanged);
}

void ArticaftData::OnUpdateExAttrValue(PacketReader& in)
{
    PlayerHolyWeapon* changed = weapon(in.u64());
    const uint32_t value = in.u32();
    if (changed) changed->exAttrValue = value;
}

// A refusal is silent and posts too: the tip has shown the lock ahead of the reply.
void ArticaftData::OnHWLOCKINFO(PacketReader& in)
{
    const bool isDone = in.result() == 0;
    PlayerHolyWeapon* changed = weapon(in.u64());
    const bool locked = in.flag();
    if (isDone && changed) changed->locked = locked;
    post(kWeaponsChanged);
}

void ArticaftData::OnHwComposeRet(PacketReader& in)
{
    const uint64_t uid = in.u64();
    const uint32_t templateId = in.u32(), level = in.u32(), exp = in.u32();
    const uint8_t exAttrType = in.u8();
    const uint32_t exAttrValue = in.u32();
    const auto eaten = in.list(in.u8(), [&] { return in.u64(); });
    const auto freedGems = in.list(in.u32(), [&] { return readStack(in); });

    if (PlayerHolyWeapon* fed = weapon(uid)) {
        fed->templateId = templateId;
        fed->level = level;
        fed->exp = exp;
        fed->exAttrType = exAttrType;
        fed->exAttrValue = exAttrValue;
    }
    for (const uint64_t food : eaten) DelHW(food);
    for (const ElementStone& stack : freedGems) storeStack(stack, true);
    post(kWeaponFed, uid);
    post(kWeaponsChanged);
    post(kGemsChanged);
}

// --- the partners' slots

void ArticaftData::OnAskRoleEquippingHWList(PacketReader& in)
{
    const auto listed = in.list(in.u8(), [&] {
        std::pair<uint32_t, Slots> entry{in.u32(), {}};
        for (PlayerPartner::Slot& slot : entry.second) {
            slot.open = in.u8();
            if (slot.open) slot.uid = in.u64();
        }
        return entry;
    });
    slotsAsked = true;
    for (const auto& [id, slots] : listed) {
        PlayerPartner* partner = g_PartnerSystem.getPartner(id);
        if (!partner) continue;
        partner->holyWeaponSlots = slots;
        post(kPartnerChanged, id);
    }
}

void ArticaftData::OnHwSlotOpenStateUpdate(PacketReader& in)
{
    PlayerPartner* partner = g_PartnerSystem.getPartner(in.u32());
    const auto states = in.list(Slots().size(), [&] { return in.u8(); });
    if (!partner) return;
    for (size_t slot = 0; slot < states.size(); ++slot) partner->holyWeaponSlots[slot].open = states[slot];
    post(kPartnerChanged, partner->id);
}

void ArticaftData::OnHwEquipOnRet(PacketReader& in)
{
    const uint32_t partnerId = in.u32();
    const uint8_t index = in.u8();
    const uint64_t uid = in.u64(), displacedUid = in.u64();
    if (index >= Slots().size()) return;
    if (PlayerPartner::Slot* slot = slotOf(partnerId, index)) slot->uid = uid;
    if (PlayerHolyWeapon* displaced = weapon(displacedUid)) displaced->partnerId = 0;
    if (PlayerHolyWeapon* worn = weapon(uid)) worn->partnerId = partnerId;
    post(kPartnerChanged, partnerId);
    post(kWeaponsChanged);
}

void ArticaftData::OnHwEquipOffRet(PacketReader& in)
{
    const uint32_t partnerId = in.u32();
    PlayerPartner::Slot* slot = slotOf(partnerId, in.u8());
    if (!slot) return;
    if (PlayerHolyWeapon* taken = weapon(std::exchange(slot->uid, 0))) taken->partnerId = 0;
    post(kPartnerChanged, partnerId);
    post(kWeaponsChanged);
}

// --- the forge. The free draws of types 1 and 2, once used up, come back at midnight.

void ArticaftData::askAtMidnight()
{
    const auto isDue = [](const ForgeDraws& type) { return type.freeDrawsLeft == 0 && type.drawCountdown.isOver(); };
    if (!forgeInfoLoaded || isAwaited(kForge)) return;
    if ((isDue(draws_[0]) || isDue(draws_[1])) && atMidnight_.beginAsking()) refreshForge();
}

void ArticaftData::OnHwAskGenerateInfo(PacketReader& in)
{
    decltype(draws_) told;
    ForgeDraws* const goldFirst[] = {&told[2], &told[1], &told[0]};
    for (ForgeDraws* type : goldFirst) type->freeDrawsLeft = in.u8();
    for (ForgeDraws* type : goldFirst) type->goldDrawsDone = in.u8();
    for (ForgeDraws* type : goldFirst) type->drawCountdown = Deadline::in(in.u32());
    goldHolyCount = in.u32();

    const bool isTooEarly = atMidnight_.endAsking(told[0].freeDrawsLeft == 0 || told[1].freeDrawsLeft == 0);
    for (ForgeDraws* type : {&told[0], &told[1]})
        if (type->freeDrawsLeft == 0) type->drawCountdown = isTooEarly ? Deadline::in(1) : midnight();
    draws_ = told;
    forgeInfoLoaded = true;
    post(kForgeChanged);
    if (isWished(kForge)) ArticaftForge::open();
}

void ArticaftData::OnHwGenerateRet(PacketReader& in)
{
    const uint8_t drawType = in.u8();
    const auto mode = DrawMode(in.u8());
    const PlayerHolyWeapon drawn = readDrawn(in);
    const DrawCounters counters{.freeLeft = in.u8(), .drawCount = in.u32(), .countdown = in.u32()};

    weapons_[drawn.uid] = drawn;
    if (drawType >= kBronzeFurnace && drawType <= kGoldFurnace && mode != DrawMode::seal) {
        counters.storeIn(draws_[drawType - 1u], drawType, mode);
        if (drawType == kGoldFurnace) goldHolyCount = counters.drawCount;
    }
    post(kWeaponDrawn, drawn.uid);
    post(kWeaponsChanged);
    post(kForgeChanged);
}

// --- washing

void ArticaftData::OnWASHSTONE(PacketReader& in)
{
    const uint64_t uid = in.u64();
    const WashResults results = readWashResults(in);
    const uint8_t washState = in.u8();
    washStoneCount = in.u32();
    if (PlayerHolyWeapon* washed = weapon(uid)) {
        washed->washResults = results;
        washed->washState = washState;
    }
    post(kWashResultsCame, uid);
    post(kWeaponsChanged);
}

void ArticaftData::OnAskHWWashList(PacketReader& in)
{
    const auto waiting = in.list(in.u32(), [&] {
        const uint64_t uid = in.u64();
        return std::pair(uid, in.u8() == 1 ? readWashResults(in) : WashResults());
    });
    for (const auto& [uid, results] : waiting) {
        PlayerHolyWeapon* washed = weapon(uid);
        if (!washed) continue;
        washed->washResults.insert(results.begin(), results.end());
        post(kWashResultsCame, uid);
    }
    post(kWeaponsChanged);
}

void ArticaftData::OnSAVEWASHSTONE(PacketReader& in)
{
    PlayerHolyWeapon* washed = weapon(in.u64());
    in.u8();  // which result it was
    const auto kept = readAttributes(in, Bonus::sent);
    const uint8_t washState = in.u8();
    if (!washed) return;
    std::copy_n(kept.begin(), std::min(kept.size(), washed->randAttrs.size()), washed->randAttrs.begin());
    washed->washState = washState;
    post(kWashResultKept, washed->uid);
    post(kWeaponsChanged);
}

void ArticaftData::OnGIVEUPWASHSTONE(PacketReader& in)
{
    PlayerHolyWeapon* washed = weapon(in.u64());
    const uint8_t washState = in.u8();
    if (washed) washed->washState = washState;
    post(kWeaponsChanged);
}

void ArticaftData::OnWashStoneUpdate(PacketReader& in)
{
    washStoneCount = in.u32();
    post(kWeaponsChanged);
}

}  // namespace zav
