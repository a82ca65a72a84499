// What the server tells of gems: the stacks in the bag, and those in the holes of weapons.
#include "Net/PacketIo.h"
#include "core/Door.h"
#include "engine/base/Notifications.h"
#include "holyweapon/ArticaftData.h"

#include <algorithm>
#include <utility>

namespace zav {

using engine::post;

namespace {
// What a weapon's gems give it.
struct GemEffects {
    uint32_t exAttrValue = 0, gemValue = 0;
    std::vector<uint32_t> bonuses = {};

    void readRest(PacketReader& in)
    {
        gemValue = in.u32();
        bonuses = in.list(in.u8(), [&] { return in.u32(); });
    }
    void applyTo(PlayerHolyWeapon& weapon) const
    {
        weapon.exAttrValue = exAttrValue;
        weapon.gemValue = gemValue;
        if (bonuses.size() != weapon.randAttrs.size()) return;
        for (size_t i = 0; i < bonuses.size(); ++i) weapon.randAttrs[i].bonusValue = bonuses[i];
    }
};
}  // namespace

// --- stacks

ElementStone ArticaftData::readStack(PacketReader& in) { return {.uid = in.u64(), .gemId = in.u32(), .count = in.u32()}; }

void ArticaftData::storeStack(const ElementStone& stack, bool isNew)
{
    if (isNew) gems_.try_emplace(stack.uid, stack);
    setCount(stack.uid, stack.count);
}

void ArticaftData::setCount(uint64_t stack, uint32_t count)
{
    if (count == 0)
        DelStone(stack);
    else if (gems_.contains(stack))
        gems_[stack].count = count;
}

// Gems of a kind that is held join that stack, whatever the uid.
void ArticaftData::AddStone(uint64_t uid, uint32_t gemId, uint32_t count)
{
    if (!g_HolyTemplateMgr.GetGemTpl(gemId)) return;
    if (const ElementStone* held = LookupStoneById(gemId)) return setCount(held->uid, held->count + count);
    storeStack({uid, gemId, count}, true);
}

void ArticaftData::OnAskStoneList(PacketReader& in)
{
    const auto listed = in.list(in.u8(), [&] { return readStack(in); });
    gems_.clear();
    for (const ElementStone& stack : listed) gems_[stack.uid] = stack;
    gemListLoaded = true;
    post(kGemsListed);
    post(kGemsChanged);
    if (isWished(kGemList)) openDoor(Door::gemShop);
}

void ArticaftData::OnStoneUpdate(PacketReader& in)
{
    storeStack(readStack(in), true);
    post(kGemsChanged);
}

void ArticaftData::OnShopBuyStoneRet(PacketReader& in)
{
    const bool isNew = in.flag();
    storeStack(readStack(in), isNew);
    post(kGemsChanged);
}

void ArticaftData::OnStoneComposeRet(PacketReader& in)
{
    const uint64_t source = in.u64();
    const uint32_t left = in.u32();
    const bool isNew = in.flag();
    const ElementStone made = readStack(in);

    ElementStone gained = made;
    if (const ElementStone* held = GetStone(made.uid); !isNew)
        gained.count = held ? made.count - std::min(held->count, made.count) : 0;
    setCount(source, left);
    storeStack(made, isNew);
    post(kGemsComposed, gained);
    post(kGemsChanged);
}

// --- holes

void ArticaftData::OnHwInlayRet(PacketReader& in)
{
    PlayerHolyWeapon* inlaid = weapon(in.u64());
    const uint8_t hole = in.u8();
    const uint32_t gemId = in.u32();
    GemEffects effects{.exAttrValue = in.u32()};
    effects.readRest(in);
    const uint64_t used = in.u64();
    const uint32_t left = in.u32();
    const bool displacesAGem = in.flag(), isNew = displacesAGem && in.flag();
    const ElementStone displaced = displacesAGem ? readStack(in) : ElementStone();

    if (inlaid && hole < kMostHoles) inlaid->gemIds[hole] = gemId;
    if (inlaid) effects.applyTo(*inlaid);
    setCount(used, left);
    if (displacesAGem) storeStack(displaced, isNew || displaced.uid == used);  // last: it may be the used stack, now empty
    post(kGemsChanged);
    post(kWeaponsChanged);
}

void ArticaftData::OnHwUnInlayRet(PacketReader& in)
{
    PlayerHolyWeapon* emptied = weapon(in.u64());
    const uint8_t hole = in.u8();
    GemEffects effects{.exAttrValue = in.u32()};
    const bool isNew = in.flag();
    const uint64_t stack = in.u64();
    const uint32_t count = in.u32();
    effects.readRest(in);
    if (hole >= kMostHoles) return;

    const uint32_t gemId = emptied ? std::exchange(emptied->gemIds[hole], 0) : 0;
    if (emptied) effects.applyTo(*emptied);
    if (isNew)
        AddStone(stack, gemId, count);
    else if (const ElementStone* held = GetStone(stack) ? GetStone(stack) : LookupStoneById(gemId))
        setCount(held->uid, count);
    post(kGemsChanged);
    post(kWeaponsChanged);
}

}  // namespace zav
