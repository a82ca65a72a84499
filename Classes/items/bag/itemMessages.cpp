// The requests and replies of PlayerItemsManager.
#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/text/Language.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "items/bag/PlayerItemsManager.h"
#include "items/bag/giftCheck.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using engine::post;

namespace {

using enum PlayerItemsManager::Code;
constexpr int kWrongSlot = 2087, kSortedJustNow = 2088, kComposed = 2100;
constexpr int kLogPutOn = 2090, kLogTakenOff = 2093, kLogDestroyed = 2095, kLogStrengthened = 2096;
constexpr int kSortPause = 3000;  // milliseconds

constexpr ResultToast kRefusals[] = {
    {equipOn, 1522, 2089},        // the wrong slot
    {equipOn, 1523, 2091},        // level
    {equipOn, 1524, 2092},        // class
    {equipOff, 1525, 2094},       // no such item
    {destroy, 1525, 2094},        // no such item
    {move, 1522, 2089},           // the wrong slot
    {strengthen, 1526, 12538},    // silver
    {strengthen, 1527, 2097},     // at the hero's level
    {strengthen, 1528, 2098},     // at the top level
    {strengthen, 1529, 2099},     // not worn
    {makeEquipment, 1538, 2101},  // materials
    {makeEquipment, 1539, 2102},  // no equipment to improve
    {makeEquipment, 1540, 2094},  // no such item
    {makeEquipment, 1541, 1025},  // gold
    {compose, 1538, 2101},        // materials
    {compose, 1540, 2094},        // no such item
    {compose, 1541, 1025},        // gold
    {use, kAnyRefusal, kWhyNotTaken},
};

uint64_t making = 0, composing = 0;  // the recipe and the fragment that the next replies are about

void logAbout(int what, const Player_Item& item)
{
    if (item.tpl()) engine::log("%s", text(what, item.tpl()->name).c_str());
}

// False when there is no such partner.
bool wear(uint32_t partnerId, uint8_t bodySlot, uint64_t uid)
{
    PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    if (!partner) return false;
    if (bodySlot < kBodySlots)
        partner->equipUids[bodySlot] = uid;
    else
        engine::log("Partner %u has no body slot %d", partnerId, bodySlot);
    return true;
}

// A uid with a count or a position.
struct Numbered {
    uint64_t uid;
    uint8_t number;
    static std::vector<Numbered> readAll(PacketReader& in)
    {
        return in.list(in.u8(), [&] { return Numbered{in.u64(), in.u8()}; });
    }
};

struct ItemChange {
    enum Kind : uint8_t { added, deleted, restacked };
    uint8_t kind;
    Player_Item item = {};
    static ItemChange read(PacketReader& in)
    {
        switch (const uint8_t kind = in.u8()) {
            case added:
                return {kind, Player_Item::read(in)};
            case deleted:
                return {kind, {.uid = in.u64()}};
            case restacked:
                return {kind, {.uid = in.u64(), .count = in.u8()}};
            default:
                return {kind};
        }
    }
};

}  // namespace

Player_Item Player_Item::read(PacketReader& in)
{
    return {.uid = in.u64(),
            .id = in.u32(),
            .location = ItemLocation(in.u8()),
            .position = in.u8(),
            .count = in.u8(),
            .strengthenLevel = in.u8()};
}

// --- requests

const Player_Item* PlayerItemsManager::mustOwn(uint64_t uid) const
{
    const Player_Item* item = getItemByUId(uid);
    if (!item) engine::showMessage("item does not exist", "error");
    return item;
}

void PlayerItemsManager::CmdEquipOn(uint64_t uid, int bodySlot, uint32_t partnerId)
{
    const Player_Item* item = mustOwn(uid);
    if (!item) return;
    if (bodySlot >= kBodySlots || !item->is(equipTypeAt(bodySlot))) return Alert::show(text(kWrongSlot));
    if (g_PartnerSystem.getPartner(partnerId)) request(equipOn).u64(uid).u32(partnerId).u8(bodySlot).send();
}

void PlayerItemsManager::CmdEquipOff(uint64_t uid, uint32_t partnerId, std::optional<int> bagPosition)
{
    if (!mustOwn(uid) || !g_PartnerSystem.getPartner(partnerId)) return;
    request(equipOff).u64(uid).u32(partnerId).u8(bagPosition.has_value()).u8(bagPosition.value_or(0)).send();
}

void PlayerItemsManager::CmdUseItem(uint64_t uid, uint32_t partnerId)
{
    const Player_Item* item = mustOwn(uid);
    if (!item || (item->tpl() && toastResult(kRefusals, use, CanOpenGiftItem(*item->tpl())))) return;
    request(use).u64(uid).u32(partnerId).sendOnce();
}

void PlayerItemsManager::CmdDestroyItem(uint64_t uid)
{
    if (mustOwn(uid)) request(destroy).u64(uid).send();
}

void PlayerItemsManager::CmdMoveItem(uint64_t uid, int from, int to)
{
    if (!mustOwn(uid) || from == to) return;
    engine::log("from pos=%d, to pos=%d", from, to);
    request(move).u64(uid).u8(from).u8(to).send();
}

void PlayerItemsManager::CmdConfirmItem(uint32_t partnerId, uint64_t uid)
{
    if (mustOwn(uid)) request(strengthen).u32(partnerId).u64(uid).sendSteadily();
}

void PlayerItemsManager::CmdMakeItem(uint64_t recipeUid, uint64_t wornUid, uint32_t partnerId, bool withGold)
{
    const Player_Item* recipe = mustOwn(recipeUid);
    if (!recipe || !recipe->tpl()) return;
    if (withGold && !wornUid && getNumByItemId(recipe->tpl()->baseitem.id) == 0) return;
    Request asking = request(makeEquipment).u64(recipeUid).u8(wornUid != 0);
    if (wornUid) asking.u64(wornUid).u32(partnerId);
    if (asking.u8(withGold).sendOnce()) making = recipeUid;
}

void PlayerItemsManager::CmdComposeItem(uint64_t uid, bool withGold)
{
    if (mustOwn(uid) && request(compose).u64(uid).u8(withGold).sendOnce()) composing = uid;
}

void PlayerItemsManager::CmdSortBagItem()
{
    if (!sorting_.take(kSortPause)) return Alert::show(text(kSortedJustNow));
    request(sort).send();
}

// --- replies

void PlayerItemsManager::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    const uint16_t code = packet->opcode();
    if (code != list && code != update && toastResult(kRefusals, code, in.u16())) return;
    switch (code) {
        case list:
            return OnItemList(in);
        case update:
            return OnItemUpdate(in);
        case equipOn:
            return OnEquipOnRet(in);
        case equipOff:
            return OnEquipOffRet(in);
        case use:
            return OnUseItemRet(in);
        case destroy:
            return OnDestroyItemRet(in);
        case move:
            return OnMoveItemRet(in);
        case strengthen:
            return OnItemConfirmRet(in);
        case makeEquipment:
            return OnEquipComposeRet(in);
        case compose:
            return OnItemComposeRet();
        case sort:
            return OnSortBagItemRet(in);
    }
}

void PlayerItemsManager::OnItemList(PacketReader& in)
{
    for (const Player_Item& item : in.list(in.u32(), [&] { return Player_Item::read(in); })) addItem(item);
    post(kItemsChanged);
}

void PlayerItemsManager::OnItemUpdate(PacketReader& in)
{
    for (const auto& [kind, item] : in.list(in.u8(), [&] { return ItemChange::read(in); })) {
        if (kind == ItemChange::added) {
            addItem(item);
            engine::log("add item --   uid:%llu, stack:%d", static_cast<unsigned long long>(item.uid), item.count);
        } else if (kind == ItemChange::deleted) {
            deleteItem(item.uid);
        } else if (Player_Item* held = find(item.uid)) {
            held->count = item.count;
            engine::log("update item --   itemid:%u, stack:%d", held->id, item.count);
        }
    }
    post(kItemsChanged);
}

void PlayerItemsManager::putOn(uint64_t uid, uint32_t partnerId)
{
    const Player_Item* item = getItemByUId(uid);
    if (!item)
        wearers_[uid] = partnerId;
    else if (item->location == ItemLocation::worn)
        wear(partnerId, item->position, uid);
}

void PlayerItemsManager::OnEquipOnRet(PacketReader& in)
{
    const uint32_t partnerId = in.u32();
    const uint64_t uid = in.u64();
    const uint8_t bodySlot = in.u8();
    const uint64_t takenOffUid = in.u64();
    const uint8_t bagPosition = in.u8();

    if (!wear(partnerId, bodySlot, uid)) return;
    if (Player_Item* item = find(uid)) {
        ClearItemInBag(uid);
        item->location = ItemLocation::worn;
        item->position = bodySlot;
        logAbout(kLogPutOn, *item);
    }
    if (Player_Item* takenOff = find(takenOffUid)) putInBag(*takenOff, bagPosition);
    post(kItemsChanged);
    post(kPartnerChanged, partnerId);
}

void PlayerItemsManager::OnEquipOffRet(PacketReader& in)
{
    const uint32_t partnerId = in.u32();
    const uint64_t uid = in.u64();
    const uint8_t bagPosition = in.u8();
    const uint8_t bodySlot = in.u8();

    if (!wear(partnerId, bodySlot, 0)) return;
    g_PartnerSystem.clearPartnerEquip(uid);
    if (Player_Item* item = find(uid)) {
        putInBag(*item, bagPosition);
        logAbout(kLogTakenOff, *item);
    }
    post(kItemsChanged);
    post(kPartnerChanged, partnerId);
    post(kItemPutInBag, int(bagPosition));
}

void PlayerItemsManager::OnUseItemRet(PacketReader& in)
{
    const uint64_t uid = in.u64();
    const uint8_t left = in.u8();
    ItemUse used;
    if (in.flag()) used.gifts = in.list(in.u16(), [&] { return GiftItem{.count = in.u32(), .type = in.u8(), .id = in.u32()}; });

    if (Player_Item* item = find(uid)) {
        used.itemId = item->id;
        item->count = left;
        if (left == 0) deleteItem(uid);
    }
    post(kItemsChanged);
    post(kItemUsed, used);
}

void PlayerItemsManager::OnDestroyItemRet(PacketReader& in)
{
    const uint64_t uid = in.u64();
    if (const Player_Item* item = getItemByUId(uid)) logAbout(kLogDestroyed, *item);
    deleteItem(uid);
    post(kItemsChanged);
}

// What lies in the two slots now. A stack that went into the other has no uid any more.
void PlayerItemsManager::OnMoveItemRet(PacketReader& in)
{
    struct Slot {
        uint8_t position;
        uint64_t uid;
        uint8_t count;
    };
    for (const Slot& slot : in.list(2, [&] { return Slot{in.u8(), in.u64(), in.u8()}; })) {
        if (Player_Item* item = find(slot.uid)) {
            putInBag(*item, slot.position);
            item->count = slot.count;
        } else if (slot.position < kCapacity) {
            slots_[slot.position] = 0;
        }
    }
    post(kItemsChanged);
}

void PlayerItemsManager::OnItemConfirmRet(PacketReader& in)
{
    const uint64_t uid = in.u64();
    const uint8_t level = in.u8();
    in.u32();  // who wears it

    if (Player_Item* item = find(uid)) {
        item->strengthenLevel = level;
        logAbout(kLogStrengthened, *item);
    }
    post(kItemsChanged);
    post(kItemStrengthened, uid);
}

// The product itself comes with an update, before or after.
void PlayerItemsManager::OnEquipComposeRet(PacketReader& in)
{
    if (in.u8() == 1) {  // a worn one
        in.u64();        // what it was made of
        const uint64_t product = in.u64();
        const uint32_t partnerId = in.u32();
        putOn(product, partnerId);
        post(kItemsChanged);
        post(kPartnerChanged, partnerId);
    }
    post(kItemComposed, making);
}

void PlayerItemsManager::OnItemComposeRet()
{
    post(kItemComposed, composing);
    Alert::show(text(kComposed), 3, kNewsIcon);
}

void PlayerItemsManager::OnSortBagItemRet(PacketReader& in)
{
    const auto merged = in.list(in.u8(), [&] { return in.u64(); });
    const auto counts = Numbered::readAll(in);
    const auto positions = Numbered::readAll(in);

    for (const uint64_t uid : merged) deleteItem(uid);
    for (const auto& [uid, count] : counts)
        if (Player_Item* item = find(uid)) item->count = count;
    slots_ = {};
    for (const auto& [uid, position] : positions)
        if (Player_Item* item = find(uid)) putInBag(*item, position);
    post(kItemsChanged);
}

}  // namespace zav
