#include "items/bag/giftCheck.h"

#include "core/config/PartnerTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/RewardVO.h"
#include "holyweapon/holyweapon.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

namespace {

enum Refusal : uint16_t {
    fits = 0,
    bagFull = 1900,
    markBagFull,
    teamFull,
    holyWeaponBagFull,
    gemBagFull,
    partnerOwned,
    noRoomForItems,
    noRoomForMarks,
    noRoomForHolyWeapons,
    noRoomForGems,
};

// Whether an item that the table lacks finds room, the server knows.
bool applies(const SvrDropItem& drop)
{
    const int level = hero().level;
    const bool isUnknown = RewardType(drop.rewardtype) == RewardType::item && !g_ItemTemplateMgr.getItem(drop.itemid);
    return drop.rewardtype != -1 && !isUnknown && drop.lower_level <= level && level <= drop.upper_level;
}

Refusal checkItem(uint32_t id, uint32_t count)
{
    if (g_ItemsManager.getFirstFreeBagPos() < 0) return bagFull;
    return g_ItemsManager.canAddItem(id, count) ? fits : noRoomForItems;
}

bool takesRoom(uint32_t markId) { return g_MarkTemplateMgr.GetMarkTpl(markId) && !g_MarkTemplateMgr.isFragment(markId); }

Refusal checkMark(uint32_t id, uint32_t count)
{
    if (!takesRoom(id)) return fits;
    if (g_PlayerMarksManager.isFull()) return markBagFull;
    return count <= uint32_t(g_PlayerMarksManager.getFreePos()) ? fits : noRoomForMarks;
}

Refusal checkMarks(const GiftItemType& marks)
{
    int64_t free = g_PlayerMarksManager.getFreePos();
    for (const auto& [id, count] : marks)
        if (takesRoom(id)) free -= count;
    return free >= 0 ? fits : noRoomForMarks;
}

Refusal checkPartner(uint32_t id)
{
    if (g_PartnerSystem.getPartnerNum() >= int(PartnerTables::maxPartner)) return teamFull;
    return g_PartnerSystem.getPartner(id) ? partnerOwned : fits;
}

Refusal checkRoom(uint32_t free, uint32_t count, Refusal full, Refusal tooSmall)
{
    if (free == 0) return full;
    return count <= free ? fits : tooSmall;
}

Refusal checkHolyWeapons(const GiftItemType& weapons)
{
    int64_t free = freeHolyWeaponPlaces();
    for (const auto& [id, count] : weapons) free -= count;
    return free >= 0 ? fits : noRoomForHolyWeapons;
}

Refusal checkOne(RewardType type, uint32_t id, uint32_t count)
{
    switch (type) {
        case RewardType::item:
            return checkItem(id, count);
        case RewardType::mark:
            return checkMark(id, count);
        case RewardType::partner:
            return checkPartner(id);
        case RewardType::holyWeapon:
            return checkRoom(freeHolyWeaponPlaces(), count, holyWeaponBagFull, noRoomForHolyWeapons);
        case RewardType::gem:
            return checkRoom(freeGemPlaces(), count, gemBagFull, noRoomForGems);
        default:
            return fits;
    }
}

Refusal checkTogether(RewardType type, const GiftItemType& gifts)
{
    switch (type) {
        case RewardType::item:
            return g_ItemsManager.canAddItemEx(gifts) ? fits : bagFull;
        case RewardType::mark:
            return checkMarks(gifts);
        case RewardType::holyWeapon:
            return checkHolyWeapons(gifts);
        case RewardType::gem:
            return hasRoomForGems(gifts) ? fits : noRoomForGems;
        default:
            return fits;
    }
}

}  // namespace

uint16_t CanOpenGiftItem(const ItemTemplate& gift)
{
    GiftItemGroup most;
    const auto count = [&](const SvrDropItem& drop) { most[drop.rewardtype][drop.itemid] += uint32_t(drop.maxcount); };
    for (const SvrDropItem& drop : gift.contents)
        if (applies(drop)) count(drop);
    for (const auto& [number, group] : gift.groups) {
        std::map<int, const SvrDropItem*> largest;  // of each reward type
        for (const SvrDropItem& drop : group) {
            if (!applies(drop)) continue;
            const SvrDropItem*& held = largest[drop.rewardtype];
            if (!held || drop.maxcount > held->maxcount) held = &drop;
        }
        for (const auto& [type, drop] : largest) count(*drop);
    }
    return CanPickBoxGift(most);
}

uint16_t CanPickBoxGift(const GiftItemGroup& gifts)
{
    for (const auto& [type, ofType] : gifts)
        for (const auto& [id, count] : ofType)
            if (const Refusal refusal = checkOne(RewardType(type), id, count)) return refusal;
    for (const auto& [type, ofType] : gifts)
        if (const Refusal refusal = checkTogether(RewardType(type), ofType)) return refusal;
    return fits;
}

}  // namespace zav
