#pragma once
// What the server keeps of a role's items, and how the client hears of a change.
#include "items/bag/ItemTemplateMgr.h"
#include "sandbox/server/Service.h"

namespace zav::sandbox {

struct Partner;

const ItemTemplate* itemKind(uint32_t id);  // the server's own copy of the table
XmlRow strengtheningRow(int level);

struct Item {
    uint64_t uid = 0;
    uint32_t id = 0;
    uint32_t wearer = 0;  // a partner; 0: it lies in the bag
    uint8_t position = 0, count = 1, level = 1;
    SAVED(uid, id, wearer, position, count, level)

    const ItemTemplate& kind() const;
    void write(Request&& out) const { out.u64(uid).u32(id).u8(wearer == 0).u8(position).u8(count).u8(level); }
};

struct Bag {
    static constexpr const char* key = "bag";
    static constexpr int kSlots = 100;
    std::vector<Item> items;
    uint32_t made = 0;
    SAVED(items, made)

    Item* find(uint64_t uid);
    Item* inBag(uint64_t uid);
    Item* at(uint32_t wearer, int position);
    int firstFree();  // -1: none
    uint64_t newUid(const Role& role) { return role.id << 32 | ++made; }
    void erase(uint64_t uid);
};

const Partner& dress(Role& role, uint32_t partner);  // of the team: it learns what he wears now, and what that adds

// Each tells the client.
void addItem(Visit& visit, const Item& item);
void takeFrom(Visit& visit, Item& item, uint32_t count);  // the last one takes the item away

}  // namespace zav::sandbox
