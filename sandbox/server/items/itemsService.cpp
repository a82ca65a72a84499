// The bag: wearing, using, moving, strengthening and composing.
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/items/Bag.h"
#include "sandbox/server/items/items.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

// done must stay 0: makeEquipment() and compose() treat the Result of consume() as true when it is
// a refusal. Members without a number count on from the one before, so noSuchItem is 1525 and
// tooLittleGold 1541.
enum Result : uint16_t {
    done = 0,
    wrongPlace = 1522,
    levelTooLow,
    wrongClass,
    noSuchItem,
    tooLittleSilver,
    atHerosLevel,
    atTopLevel,
    notWorn,
    cannotBeUsed = 1533,
    tooFewMaterials = 1538,
    noEquipment,
    noRecipe,
    tooLittleGold,
    bagFull = 1900,
};

void sendItems(Visit& visit)
{
    const auto& items = visit.kept<Bag>().items;
    // Worn items go along too. The move is only a cast that write() asks for; out keeps its
    // contents and serves the next item.
    visit.send(4).u32(uint32_t(items.size())).list(items, [](Request& out, const Item& item) { item.write(std::move(out)); });
}

// --- wearing

uint32_t classOf(uint32_t partner) { return rowWith(worldTable("partner").child(1), "id", partner)["class"]; }

// To be called after the items have changed, for dress() reads them afresh before the partner is
// sent.
void tellWearer(Visit& visit, uint32_t partner) { tellPartner(visit, dress(visit.role(), partner)); }

void putOn(PacketReader& in, Visit& visit)
{
    Bag& bag = visit.kept<Bag>();
    Item* item = bag.inBag(in.u64());
    const uint32_t partner = in.u32();
    const uint8_t slot = in.u8();
    const Partner* wearer = teamOf(visit.role()).find(partner);
    // The slot is checked against kBodySlots before equipTypeAt() is asked about it. inBag() rules
    // out an item that someone already wears.
    if (!item || !wearer || slot >= kBodySlots || item->kind().type != equipTypeAt(slot)) return visit.refuse(30, wrongPlace);
    if (!item->kind().fitsClass(classOf(partner))) return visit.refuse(30, wrongClass);
    if (wearer->level < item->kind().needlevel) return visit.refuse(30, levelTooLow);

    Item* before = bag.at(partner, slot);
    // Sent before the swap, while item->position is still the bag slot where the old piece will
    // go.
    visit.send(30).u16(done).u32(partner).u64(item->uid).u8(slot).u64(before ? before->uid : 0).u8(item->position);
    // The old piece takes over the bag slot of the new one, so no free slot is needed. This has to
    // come before the next line overwrites that position: an item from bag slot 7 put on body slot
    // 2 sends the old piece to 7.
    if (before) before->wearer = 0, before->position = item->position;
    item->wearer = partner, item->position = slot;
    tellWearer(visit, partner);
}

void takeOff(PacketReader& in, Visit& visit)
{
    Bag& bag = visit.kept<Bag>();
    Item* item = bag.find(in.u64());
    const uint32_t partner = in.u32();
    const bool isAimed = in.flag();
    int position = in.u8();
    // The wished-for slot counts only if it exists and is empty; otherwise the first free one is
    // used, or -1 when the bag is full.
    if (!isAimed || position >= Bag::kSlots || bag.at(0, position)) position = bag.firstFree();
    // Partner 0 is refused, since a wearer of 0 means the item already lies in the bag. A full bag
    // gets the same answer as a missing item.
    if (!item || !partner || item->wearer != partner || position < 0) return visit.refuse(31, noSuchItem);

    // Written before the change because the last byte is the body slot being vacated.
    visit.send(31).u16(done).u32(partner).u64(item->uid).u8(position).u8(item->position);
    item->wearer = 0, item->position = uint8_t(position);
    tellWearer(visit, partner);
}

void strengthen(PacketReader& in, Visit& visit)
{
    const uint32_t partner = in.u32();
    Item* item = visit.kept<Bag>().find(in.u64());
    if (!item || !partner || item->wearer != partner) return visit.refuse(36, notWorn);
    // An item may reach the hero's level but not pass it: at hero level 10, an item of level 9 can
    // still rise to 10.
    if (item->level >= visit.role().level) return visit.refuse(36, atHerosLevel);
    const XmlRow next = strengtheningRow(item->level + 1);
    // The table ends at the top level, so a missing row means there is nothing further.
    if (!next) return visit.refuse(36, atTopLevel);
    // Fractions are cut off: 25 coins at a ratio of 1.5 cost 37.
    const auto cost = uint32_t(float(next["strengthenusecoin"]) * item->kind().strengthenuseratio);
    if (!visit.pay(&Role::silver, cost)) return visit.refuse(36, tooLittleSilver);
    // The level is raised inside the reply, which therefore carries the new one. The wearer is
    // told last, with bonuses for that level.
    visit.send(36).u16(done).u64(item->uid).u8(++item->level).u32(partner);
    countDeed(visit, Deed::strengthening);
    tellWearer(visit, partner);
}

// --- using

std::vector<RewardVO> rollContents(const ItemTemplate& kind, Visit& visit)
{
    std::vector<RewardVO> gifts;
    const auto add = [&](RewardType type, int32_t count, uint32_t id = 0) {
        if (count > 0) gifts.push_back({.type = uint8_t(type), .value = id, .count = uint32_t(count)});
    };
    const auto draw = [&](const SvrDropItem& drop) {
        const int level = visit.role().level;
        // A drop outside the hero's level range yields nothing. If that is the one drawn from a
        // group, the group gives nothing this time; there is no second draw.
        if (drop.rewardtype < 0 || level < drop.lower_level || level > drop.upper_level) return;
        // The + 1 makes maxcount reachable: with 2 to 4, roll(3) adds 0, 1 or 2.
        add(RewardType(drop.rewardtype), drop.mincount + visit.realm.roll(drop.maxcount - drop.mincount + 1), drop.itemid);
    };
    add(RewardType::gold, kind.givegold);
    add(RewardType::silver, kind.givecoin);
    add(RewardType::experience, kind.giveexp);
    for (const SvrDropItem& drop : kind.contents) draw(drop);
    for (const auto& [number, group] : kind.groups) draw(group[size_t(visit.realm.roll(int(group.size())))]);
    return gifts;
}

void use(PacketReader& in, Visit& visit)
{
    Bag& bag = visit.kept<Bag>();
    Item* item = bag.inBag(in.u64());
    in.u32();  // the partner: here everything goes to the hero
    if (!item) return visit.refuse(32, noSuchItem);
    const std::vector<RewardVO> gifts = rollContents(item->kind(), visit);
    if (gifts.empty() || visit.role().level < item->kind().needlevel) return visit.refuse(32, cannotBeUsed);
    // Gifts need at least one free slot before they are opened, whatever they turn out to hold.
    if (item->kind().isGift() && bag.firstFree() < 0) return visit.refuse(32, bagFull);

    Request& reply = visit.send(32);
    reply.u16(done).u64(item->uid).u8(--item->count).u8(true).u16(gifts.size());
    reply.list(gifts, [](Request& out, const RewardVO& gift) { out.u32(gift.count).u8(gift.type).u32(gift.value); });
    // Erased before the gifts are given: the slot becomes free for them, and item is not needed
    // once new items go into the same vector.
    if (item->count == 0) bag.erase(item->uid);
    for (const RewardVO& gift : gifts) visit.give(gift);
}

void destroy(PacketReader& in, Visit& visit)
{
    const uint64_t uid = in.u64();
    if (!visit.kept<Bag>().inBag(uid)) return visit.refuse(33, noSuchItem);
    // The whole stack goes. The reply itself names the uid, so no message 37 is sent.
    visit.kept<Bag>().erase(uid);
    visit.send(33).u16(done).u64(uid);
}

// --- order

// How many of one stack fit onto another.
uint8_t spill(const Item& from, const Item& onto)
{
    // Limited by the room left and by what there is to move: with stacks of 20, 8 pieces onto 15
    // spill 5. A full stack or another kind gives 0.
    return from.id == onto.id ? uint8_t(std::clamp<int>(onto.kind().stackednumber - onto.count, 0, from.count)) : 0;
}

void moveItem(PacketReader& in, Visit& visit)
{
    Bag& bag = visit.kept<Bag>();
    Item* item = bag.inBag(in.u64());
    const uint8_t from = in.u8(), to = in.u8();
    // The client's idea of the old slot must match the stored one. Equal slots are refused, so
    // item and other cannot be the same.
    if (!item || item->position != from || to == from || to >= Bag::kSlots) return visit.refuse(34, wrongPlace);

    Item* other = bag.at(0, to);
    // Matching stacks are merged as far as they go. When nothing spills over, the items trade
    // places, or the item moves into the empty slot.
    if (const uint8_t count = other ? spill(*item, *other) : 0) {
        // Must come first: takeFrom() may erase the item, which shifts the vector and makes both
        // pointers stale.
        other->count += count;
        takeFrom(visit, *item, count);
    } else {
        item->position = to;
        if (other) other->position = from;
    }
    Request& reply = visit.send(34);
    reply.u16(done);
    // Both slots are looked up again for the same reason; an empty one is sent with uid and count
    // 0.
    for (const uint8_t position : {from, to}) {
        const Item* now = bag.at(0, position);
        reply.u8(position).u64(now ? now->uid : 0).u8(now ? now->count : 0);
    }
}

// Equipment first, then by id; stacks are filled up.
void sortBag(PacketReader&, Visit& visit)
{
    std::vector<Item>& items = visit.kept<Bag>().items;
    // false sorts before true, hence the negation to bring equipment to the front. Equal ids end
    // up side by side, so the loop below need only compare with the last stack kept.
    std::ranges::stable_sort(items, {}, [](const Item& item) { return std::pair(!item.kind().isEquipment(), item.id); });
    std::vector<uint64_t> merged;
    std::vector<Item*> left;
    for (Item& item : items) {
        if (item.wearer) continue;
        const uint8_t count = left.empty() ? 0 : spill(item, *left.back());
        // With stacks of 20, counts of 12, 15 and 3 become 20 and 7, then 20 and 10; the third is
        // empty and goes to merged.
        if (count > 0) left.back()->count += count, item.count -= count;
        // The next place is the number of stacks kept so far, so the slots are filled without
        // gaps. An emptied stack does not use one up.
        item.position = uint8_t(left.size());
        item.count > 0 ? left.push_back(&item) : merged.push_back(item.uid);
    }
    Request& reply = visit.send(42);
    reply.u16(done).u8(merged.size()).list(merged, [](Request& out, uint64_t uid) { out.u64(uid); });
    reply.u8(left.size()).list(left, [](Request& out, const Item* item) { out.u64(item->uid).u8(item->count); });
    reply.u8(left.size()).list(left, [](Request& out, const Item* item) { out.u64(item->uid).u8(item->position); });
    // Left until the reply is written, since left points into this vector.
    std::erase_if(items, [](const Item& item) { return item.count == 0; });
}

// --- composing

// Takes the recipe and its materials; gold stands in for what is missing.
Result consume(Visit& visit, const Item recipe, bool withGold)
{
    const auto owned = [&](const ItemCount& material) {
        return std::min(material.count, countItems(visit.role(), material.id));
    };
    uint32_t price = 0;
    for (const ItemCount& material : recipe.kind().materials) {
        if (owned(material) < material.count && !withGold) return tooFewMaterials;
        // Only the missing pieces are priced: 10 needed, 7 owned, at 5 gold each, add 15.
        price += (material.count - owned(material)) * Item{.id = material.id}.kind().goldprice;
    }
    if (!visit.pay(&Role::gold, price)) return tooLittleGold;
    takeFrom(visit, *visit.kept<Bag>().find(recipe.uid), 1);
    // Takes what is owned, up to the amount needed; the rest was paid for above.
    for (const ItemCount& material : recipe.kind().materials) takeItems(visit, material.id, owned(material));
    return done;
}

void makeEquipment(PacketReader& in, Visit& visit)
{
    Bag& bag = visit.kept<Bag>();
    const Item* recipe = bag.inBag(in.u64());
    const bool isWorn = in.flag();
    // The uid and the partner are in the packet only if the flag is set, so they must be read
    // under the same condition or withGold would be read from the wrong place.
    const uint64_t wornUid = isWorn ? in.u64() : 0;
    const uint32_t partner = isWorn ? in.u32() : 0;
    const bool withGold = in.flag();
    if (!recipe || recipe->kind().type != ITEM_TYPE::recipe) return visit.refuse(40, noRecipe);

    // Refers to the item table, not to the bag, and so stays valid after the recipe is used up.
    const ItemTemplate& kind = recipe->kind();
    const auto found = std::ranges::find_if(bag.items, [&](const Item& item) {
        // In the bag, the first piece of the right kind will do, as partner is 0; a worn one must
        // match the named uid.
        return item.id == kind.baseitem.id && item.wearer == partner && (!isWorn || item.uid == wornUid);
    });
    if (found == bag.items.end()) return visit.refuse(40, noEquipment);
    // Copied, because consume() can erase items and leave found pointing at the wrong place.
    const Item base = *found;
    if (const Result result = consume(visit, *recipe, withGold)) return visit.refuse(40, result);

    // The product takes over wearer and slot from the base, and five levels are lost, though not
    // below 1: 12 becomes 7, and 3 becomes 1.
    const Item product{.uid = bag.newUid(visit.role()),
                       .id = kind.newitem.at(0).id,
                       .wearer = partner,
                       .position = base.position,
                       .level = uint8_t(std::max(base.level - 5, 1))};
    addItem(visit, product);
    // Found again by uid, since adding the product may have moved the vector.
    takeFrom(visit, *bag.find(base.uid), 1);
    Request& reply = visit.send(40);
    reply.u16(done).u8(isWorn);
    if (!isWorn) return;
    reply.u64(base.uid).u64(product.uid).u32(partner);
    tellWearer(visit, partner);
}

void compose(PacketReader& in, Visit& visit)
{
    const Item* fragment = visit.kept<Bag>().inBag(in.u64());
    const bool withGold = in.flag();
    if (!fragment || fragment->kind().type != ITEM_TYPE::fragment) return visit.refuse(41, noRecipe);
    const ItemCount product = fragment->kind().newitem.at(0);
    // The last fragment is exempt: consume() removes it, and its slot is free by the time the
    // product is given.
    if (fragment->count > 1 && !hasRoomFor(visit.role(), product.id, product.count)) return visit.refuse(41, bagFull);
    if (const Result result = consume(visit, *fragment, withGold)) return visit.refuse(41, result);
    giveItems(visit, product.id, product.count);
    visit.send(41).u16(done);
}

// --- what roles begin with

void equipNewRole(Role& role, Realm&)
{
    stockItems(role, 1801);
    stockItems(role, firstWeaponOf(role.templateId));
    stockWorn(role, role.templateId, 2301, 1);  // so the guide to strengthening finds something
}

void equipVeteran(Role& role, Realm&)
{
    // The four pieces get levels 9, 10, 11 and 12 in turn.
    int level = 9;
    for (const uint32_t id : {firstWeaponOf(role.templateId), 2202u, 2302u, 1006u})
        stockWorn(role, role.templateId, id, level++);
    // Partners 13 and 12 must already be in the team, as dress() uses them unchecked.
    stockWorn(role, 13, 2112, 6);
    stockWorn(role, 13, 2602, 4);
    stockWorn(role, 12, 2301, 3);
    const ItemCount owned[] = {{1001, 26}, {1002, 7}, {1003, 3}, {1004, 1},  {1005, 2}, {1007, 1}, {1008, 12}, {1401, 3},
                               {1501, 8},  {1502, 5}, {1503, 6}, {1701, 30}, {1802, 2}, {1901, 4}, {2102, 1},  {2103, 1},
                               {2104, 1},  {2201, 1}, {2301, 1}, {2401, 1},  {2501, 1}, {2502, 1}, {2601, 1},  {2602, 1}};
    for (const ItemCount& item : owned) stockItems(role, item.id, item.count);
}

}  // namespace

uint32_t firstWeaponOf(uint32_t partner)
{
    // Indexed by class minus one, so the table's class must lie between 1 and 5. The ids do not
    // follow the classes: class 2 gets 2103 and class 3 gets 2102.
    constexpr uint32_t kByClass[] = {2101, 2103, 2102, 2104, 2105};
    return kByClass[classOf(partner) - 1];
}

const Service& itemsService()
{
    // Requests are answered under their own number. The full list (4) goes out through the
    // entering hook, and later changes are pushed from Bag.cpp.
    static const Service service{
        .handlers = {{30, putOn},
                     {31, takeOff},
                     {32, use},
                     {33, destroy},
                     {34, moveItem},
                     {36, strengthen},
                     {40, makeEquipment},
                     {41, compose},
                     {42, sortBag}},
        .newRole = equipNewRole,
        .veteran = equipVeteran,
        .entering = sendItems,
        .gifts = {{RewardType::item, [](Visit& visit, const RewardVO& gift) { giveItems(visit, gift.value, gift.count); }}},
        .commands = {{"additem", [](Visit& visit, int64_t id) { giveItems(visit, uint32_t(id), 1); }}},
    };
    return service;
}

}  // namespace zav::sandbox
