// What the player owns, and how much room is left. Requests and replies: itemMessages.cpp.
#include "items/bag/PlayerItemsManager.h"

#include "core/config/PartnerTables.h"
#include "engine/base/Log.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>

namespace zav {

PlayerItemsManager g_ItemsManager;

namespace {

using Items = std::map<uint64_t, Player_Item>;

template <class Fits>
const Player_Item* firstInBag(const Items& items, Fits fits)
{
    for (const auto& [uid, item] : items)
        if (item.isInBag() && fits(item)) return &item;
    return nullptr;
}

template <class Amount>
uint32_t sum(const Items& items, Amount amountOf)
{
    uint32_t total = 0;
    for (const auto& [uid, item] : items) total += uint32_t(amountOf(item));
    return total;
}

}  // namespace

// --- what he owns

const Player_Item* PlayerItemsManager::getItemByUId(uint64_t uid) const
{
    const auto at = items_.find(uid);
    return at == items_.end() ? nullptr : &at->second;
}

const Player_Item* PlayerItemsManager::getBagItemByItemId(uint32_t id) const
{
    return firstInBag(items_, [id](const Player_Item& item) { return item.id == id; });
}

const Player_Item* PlayerItemsManager::getBagItemByItemType(ITEM_TYPE type) const
{
    return firstInBag(items_, [type](const Player_Item& item) { return item.is(type); });
}

const Player_Item* PlayerItemsManager::getBagItemByPos(int position) const
{
    return position >= 0 && position < kCapacity ? getItemByUId(slots_[size_t(position)]) : nullptr;
}

const Player_Item* PlayerItemsManager::getEquipPaperItemByBaseItem(uint32_t id) const
{
    return firstInBag(items_,
                      [id](const Player_Item& item) { return item.is(ITEM_TYPE::recipe) && item.tpl()->baseitem.id == id; });
}

std::vector<const Player_Item*> PlayerItemsManager::getItemsInfoByItemType(ITEM_TYPE type, uint32_t partnerId) const
{
    std::vector<const Player_Item*> found;
    const ConfigPartnerVO* partner = PartnerTables::GetPartnerTpl(partnerId);
    for (const auto& [uid, item] : items_)
        if (partner && item.isInBag() && item.is(type) && item.IsJobFit(partner->class_)) found.push_back(&item);
    return found;
}

uint32_t PlayerItemsManager::getNumByItemId(uint32_t id) const
{
    return sum(items_, [id](const Player_Item& item) { return item.id == id ? item.count : 0; });
}

uint32_t PlayerItemsManager::getItemNumByType(ITEM_TYPE type) const
{
    return sum(items_, [type](const Player_Item& item) { return item.is(type) ? item.count : 0; });
}

uint32_t PlayerItemsManager::getBagItemNumByItemId(uint32_t id) const
{
    return sum(items_, [id](const Player_Item& item) { return item.isInBag() && item.id == id ? item.count : 0; });
}

// --- room

int PlayerItemsManager::getBagItemNum() const
{
    return int(sum(items_, [](const Player_Item& item) { return item.isInBag(); }));
}

int PlayerItemsManager::getFreePos() const { return std::max(kCapacity - getBagItemNum(), 0); }

int PlayerItemsManager::getFirstFreeBagPos() const
{
    const auto free = std::ranges::find(slots_, 0u);
    return free == slots_.end() ? -1 : int(free - slots_.begin());
}

int PlayerItemsManager::GetMaxItemPos() const
{
    int last = 0;
    for (const auto& [uid, item] : items_)
        if (item.isInBag()) last = std::max<int>(last, item.position);
    return last;
}

bool PlayerItemsManager::canAddItemEx(const GiftItemType& needs) const
{
    int64_t free = getFreePos();
    for (const auto& [id, count] : needs) {
        const ItemTemplate* kind = g_ItemTemplateMgr.getItem(id);
        if (!kind) return false;
        const int stack = kind->stackednumber;
        const int64_t room = sum(items_, [&](const Player_Item& item) {
            return item.isInBag() && item.id == kind->id ? std::max(stack - item.count, 0) : 0;
        });
        if (count > room) free -= (count - room + stack - 1) / stack;
    }
    return free >= 0;
}

// --- changes

Player_Item* PlayerItemsManager::find(uint64_t uid) { return const_cast<Player_Item*>(getItemByUId(uid)); }

void PlayerItemsManager::addItem(const Player_Item& item)
{
    const Player_Item* held = getItemByUId(item.uid);
    if (held && held->location >= ItemLocation::kept) items_.erase(item.uid);  // it comes back
    const auto [at, isNew] = items_.try_emplace(item.uid, item);
    at->second.id = item.id;
    if (isNew && item.isInBag()) putInBag(at->second, item.position);
    if (const auto wearer = wearers_.extract(item.uid)) putOn(item.uid, wearer.mapped());
}

void PlayerItemsManager::deleteItem(uint64_t uid)
{
    const Player_Item* item = getItemByUId(uid);
    if (!item || item->location == ItemLocation::kept) return;
    ClearItemInBag(uid);
    g_PartnerSystem.clearPartnerEquip(uid);
    items_.erase(uid);
}

void PlayerItemsManager::removeItem(uint32_t id, uint32_t count)
{
    for (const uint64_t uid : slots_) {
        Player_Item* item = find(uid);
        if (!item || item->id != id) continue;
        if (item->count > count) {
            item->count -= uint8_t(count);
            return;
        }
        count -= item->count;
        deleteItem(uid);
    }
}

void PlayerItemsManager::putInBag(Player_Item& item, uint8_t position)
{
    ClearItemInBag(item.uid);
    item.location = ItemLocation::bag;
    item.position = position;
    if (position < kCapacity)
        slots_[position] = item.uid;
    else
        engine::log("Item %u lies outside the bag, at %d", item.id, position);
}

void PlayerItemsManager::ClearItemInBag(uint64_t uid) { std::ranges::replace(slots_, uid, 0u); }

}  // namespace zav
