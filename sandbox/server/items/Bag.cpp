/*
 * Stores a role's items and tells the client of changes through message 37. Bagged and worn items
 * share one vector: a wearer of 0 means the bag, and position is then a bag slot, otherwise a body
 * slot. Other services add through put() and take through takeFrom(), while dress() works out a
 * partner's equipment bonus from what he wears. Lookups return pointers into the vector, so they
 * must be fetched again after an item is added or erased.
 */
#include "sandbox/server/items/Bag.h"

#include "sandbox/server/items/items.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

constexpr uint16_t kUpdate = 37;
// Sent as numbers, so the order counts: added is 0, deleted 1, restacked 2.
enum Change : uint8_t { added, deleted, restacked };

template <class Fits>
Item* first(std::vector<Item>& items, Fits fits)
{
    const auto at = std::ranges::find_if(items, fits);
    return at == items.end() ? nullptr : &*at;
}

// Carries the stack's new count, not the difference.
void tellCount(Visit& visit, const Item& item) { visit.send(kUpdate).u8(1).u8(restacked).u64(item.uid).u8(item.count); }
void tellNew(Visit& visit, const Item& item) { item.write(visit.send(kUpdate).u8(1).u8(added)); }

// Fills the stacks that are there, then free slots.
void put(Role& role, uint32_t id, uint32_t count, Visit* told)
{
    const ItemTemplate* kind = itemKind(id);
    if (!kind) return;
    Bag& bag = role.part<Bag>();
    const auto takeUpTo = [&count](uint32_t room) {
        return uint8_t(std::exchange(count, count - std::min(count, room)) - count);
    };
    for (Item& item : bag.items) {
        // Worn items are passed over, so gifts do not pile up on a partner's body.
        if (count == 0 || item.id != id || item.wearer || item.count >= kind->stackednumber) continue;
        item.count += takeUpTo(kind->stackednumber - item.count);
        if (told) tellCount(*told, item);
    }
    // When no slot is free the rest is dropped silently; callers who must not lose items ask
    // hasRoomFor() first.
    while (count > 0 && bag.firstFree() >= 0) {
        bag.items.push_back(
            {.uid = bag.newUid(role), .id = id, .position = uint8_t(bag.firstFree()), .count = takeUpTo(kind->stackednumber)});
        if (told) tellNew(*told, bag.items.back());
    }
}

}  // namespace

// --- the table

const ItemTemplate* itemKind(uint32_t id)
{
    static const ItemTemplateMgr& table = *[] {
        auto* rows = new ItemTemplateMgr;  // the server's thread may outlive the statics
        rows->loadItem(worldTable("item").child(1));
        return rows;
    }();
    return table.getItem(id);
}

XmlRow strengtheningRow(int level) { return rowWith(worldTable("item").child(3), "strengthenlevel", level); }

// Throws for an unknown id where itemKind() gives null, so ids that may be wrong should go through
// itemKind().
const ItemTemplate& Item::kind() const
{
    if (!itemKind(id)) throw std::runtime_error("the practice world has no item " + std::to_string(id));
    return *itemKind(id);
}

// --- the bag

Item* Bag::find(uint64_t uid)
{
    return first(items, [=](const Item& item) { return item.uid == uid; });
}

Item* Bag::inBag(uint64_t uid)
{
    // Unlike find(), misses worn items, which keeps handlers from using, moving or destroying what
    // a partner wears.
    return first(items, [=](const Item& item) { return item.uid == uid && !item.wearer; });
}

// The wearer is part of the question because bag slots and body slots use the same numbers.
Item* Bag::at(uint32_t wearer, int position)
{
    return first(items, [=](const Item& item) { return item.wearer == wearer && item.position == position; });
}

int Bag::firstFree()
{
    for (int position = 0; position < kSlots; ++position)
        if (!at(0, position)) return position;
    return -1;
}

void Bag::erase(uint64_t uid)
{
    std::erase_if(items, [=](const Item& item) { return item.uid == uid; });
}

// Stores the item as it is, worn or not, and looks for neither room nor a stack to join.
void addItem(Visit& visit, const Item& item)
{
    visit.kept<Bag>().items.push_back(item);
    tellNew(visit, item);
}

void takeFrom(Visit& visit, Item& item, uint32_t count)
{
    if (count < item.count) {
        item.count -= uint8_t(count);
        return tellCount(visit, item);
    }
    // The uid is sent before erasing, since erase() ends the life of item. Callers must not touch
    // their reference after the last piece is gone.
    visit.send(kUpdate).u8(1).u8(deleted).u64(item.uid);
    visit.kept<Bag>().erase(item.uid);
}

const Partner& dress(Role& role, uint32_t partnerId)
{
    using enum Attribute;
    Partner& partner = *teamOf(role).find(partnerId);
    // Starts from nothing, so repeated calls do not add up. Bonuses under other keys stay. The
    // partner must be in the team, as the result of find() is used unchecked.
    Bonus& bonus = partner.bonuses["equipment"] = {};
    partner.equipment = {};
    for (const Item& item : role.part<Bag>().items) {
        if (item.wearer != partnerId) continue;
        partner.equipment.at(item.position) = item.uid;
        const ItemTemplate& kind = item.kind();
        const std::pair<Attribute, EquipAttribute> values[] = {{hp, kind.hp},
                                                               {ninjitsuAttack, kind.ninjitsuattack},
                                                               {magicAttack, kind.magicattack},
                                                               {leixlaegAttack, kind.leixlaegattack},
                                                               {ninjitsuDefence, kind.ninjitsudefence},
                                                               {leixlaegDefence, kind.leixlaegdefence},
                                                               {initiative, kind.initiative}};
        for (const auto& [attribute, value] : values) bonus[attribute] += value.at(item.level);
    }
    return partner;
}

// --- for the other services

uint32_t countItems(Role& role, uint32_t id)
{
    uint32_t count = 0;
    for (const Item& item : role.part<Bag>().items)
        if (item.id == id && !item.wearer) count += item.count;
    return count;
}

bool takeItems(Visit& visit, uint32_t id, uint32_t count)
{
    if (countItems(visit.role(), id) < count) return false;
    while (count > 0) {
        // Searched anew on each pass, because takeFrom() may have erased the stack. Taking 5 from
        // stacks of 3 and 4 removes the first and leaves 2 in the second. The count above
        // guarantees a match.
        Item& stack = *first(visit.kept<Bag>().items, [=](const Item& item) { return item.id == id && !item.wearer; });
        const uint32_t taken = std::min<uint32_t>(count, stack.count);
        takeFrom(visit, stack, taken);
        count -= taken;
    }
    return true;
}

bool hasRoomFor(Role& role, uint32_t id, uint32_t count)
{
    const ItemTemplate* kind = itemKind(id);
    if (!kind) return false;
    // Room is counted in pieces of this kind; another item costs a whole slot. With stacks of 20,
    // one holding 5 and 98 other items: 2000 - 5 - 1960 = 35, that is 15 on the stack and 20 in
    // the free slot.
    int64_t room = Bag::kSlots * kind->stackednumber;
    for (const Item& item : role.part<Bag>().items)
        if (!item.wearer) room -= item.id == id ? item.count : kind->stackednumber;
    return room >= count;
}

bool hasRoomFor(Role& role, const std::vector<RewardVO>& rewards)
{
    return std::ranges::all_of(rewards, [&](const RewardVO& reward) {
        // Rewards that are not items need no slot and pass.
        return RewardType(reward.type) != RewardType::item || hasRoomFor(role, reward.value, reward.count);
    });
}

void giveItems(Visit& visit, uint32_t id, uint32_t count) { put(visit.role(), id, count, &visit); }

void stockItems(Role& role, uint32_t id, uint32_t count) { put(role, id, count, nullptr); }

void stockWorn(Role& role, uint32_t partner, uint32_t id, int level)
{
    Bag& bag = role.part<Bag>();
    Item item{.uid = bag.newUid(role), .id = id, .wearer = partner, .level = uint8_t(level)};
    item.position = uint8_t(getPosByEquipType(item.kind().type));
    // What was worn there is erased for good, not put into the bag.
    if (const Item* before = bag.at(partner, item.position)) bag.erase(before->uid);
    bag.items.push_back(item);
    // The rating comes after dress(), which has just changed the bonuses.
    dress(role, partner);
    rateTeam(role);
}

}  // namespace zav::sandbox
