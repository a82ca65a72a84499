#pragma once
// Every item that the player owns: the bag of 100 slots, and what the partners wear. The server decides every change and this
// only mirrors it; a reply changes the data and then posts, and the windows refresh themselves. A pointer to an item is good
// until the next packet: keep its uid. An item whose table row is missing keeps its slot and shows nothing.
#include "core/data/Throttle.h"
#include "items/bag/ItemTemplateMgr.h"

#include <array>

namespace zav {

class NetPacket;
class PacketReader;

// After any change of any item, worn ones included.
inline constexpr std::string_view kItemsChanged = "items changed";
// These follow it, and so does kPartnerChanged when a partner wears something else.
inline constexpr std::string_view kItemPutInBag = "item put in bag";        // taken off or bought: its position, an int
inline constexpr std::string_view kItemUsed = "item used";                  // an ItemUse
inline constexpr std::string_view kItemStrengthened = "item strengthened";  // its uid, a uint64_t
inline constexpr std::string_view kItemComposed = "item composed";          // the uid of its recipe or fragment, a uint64_t

enum class ItemLocation : uint8_t { worn, bag, kept };  // the server may send others; only the first two are shown

struct Player_Item {
    uint64_t uid = 0;
    uint32_t id = 0;
    ItemLocation location = ItemLocation::bag;
    uint8_t position = 0;  // in the bag, or on the body
    uint8_t count = 1;
    uint8_t strengthenLevel = 1;

    const ItemTemplate* tpl() const { return g_ItemTemplateMgr.getItem(id); }
    bool isInBag() const { return location == ItemLocation::bag; }
    bool is(ITEM_TYPE type) const { return tpl() && tpl()->type == type; }
    bool IsJobFit(uint32_t partnerClass) const { return tpl() && tpl()->fitsClass(partnerClass); }
    static Player_Item read(PacketReader& in);
};

struct GiftItem {
    uint32_t count = 0;
    uint8_t type = 0;  // a RewardType
    uint32_t id = 0;
};
using GiftItemType = std::map<uint32_t, uint32_t>;  // counts by id
using GiftItemGroup = std::map<int, GiftItemType>;  // by reward type

struct ItemUse {
    uint32_t itemId = 0;
    std::vector<GiftItem> gifts;
};

class PlayerItemsManager {
public:
    enum Code : uint16_t {
        list = 4,
        equipOn = 30,
        equipOff,
        use,
        destroy,
        move,
        strengthen = 36,
        update,
        makeEquipment = 40,
        compose,
        sort,
    };
    static constexpr int kCapacity = 100;

    // --- what he owns. Of several that fit, the first by uid; null when there is none.
    const std::map<uint64_t, Player_Item>& items() const { return items_; }
    const Player_Item* getItemByUId(uint64_t uid) const;
    const Player_Item* getBagItemByItemId(uint32_t id) const;
    const Player_Item* getBagItemByItemType(ITEM_TYPE type) const;
    const Player_Item* getBagItemByPos(int position) const;
    const Player_Item* getEquipPaperItemByBaseItem(uint32_t id) const;  // a recipe in the bag that improves this equipment
    bool HasItemInBagByItemId(uint32_t id) const { return getBagItemByItemId(id) != nullptr; }
    bool HasItemInBagByItemType(ITEM_TYPE type) const { return getBagItemByItemType(type) != nullptr; }
    std::vector<const Player_Item*> getItemsInfoByItemType(ITEM_TYPE type,
                                                           uint32_t partnerId) const;  // in the bag, of his class

    uint32_t getNumByItemId(uint32_t id) const;  // worn ones too
    uint32_t getItemNumByType(ITEM_TYPE type) const;
    uint32_t getBagItemNumByItemId(uint32_t id) const;

    // --- room
    int getBagItemNum() const;
    int getFreePos() const;
    bool isFull() const { return getFreePos() == 0; }
    int getFirstFreeBagPos() const;  // -1: none
    int GetMaxItemPos() const;       // the last that is taken; 0 in an empty bag
    bool canAddItem(uint32_t id, uint32_t count) const { return canAddItemEx({{id, count}}); }
    bool canAddItemEx(const GiftItemType& needs) const;

    // --- requests. What pays or consumes is dropped while the last one of its kind waits for its reply.
    void CmdEquipOn(uint64_t uid, int bodySlot, uint32_t partnerId);
    void CmdEquipOff(uint64_t uid, uint32_t partnerId, std::optional<int> bagPosition = {});  // none: the server chooses
    void CmdUseItem(uint64_t uid, uint32_t partnerId);
    void CmdDestroyItem(uint64_t uid);
    void CmdMoveItem(uint64_t uid, int from, int to);
    void CmdConfirmItem(uint32_t partnerId, uint64_t uid);  // strengthens it by one level
    // The equipment to improve lies in the bag when `wornUid` is 0. With gold, that pays for what is missing.
    void CmdMakeItem(uint64_t recipeUid, uint64_t wornUid, uint32_t partnerId, bool withGold);
    void CmdComposeItem(uint64_t uid, bool withGold);
    void CmdSortBagItem();

    void OnPacket(NetPacket* packet);
    void addItem(const Player_Item& item);  // one that is worn or in the bag takes only the kind
    void deleteItem(uint64_t uid);
    void removeItem(uint32_t id, uint32_t count);  // of that kind, out of the bag, from the first slot on
    void putOn(uint64_t uid, uint32_t partnerId);  // in the slot that it names; one yet to come, when it does
    void ClearDatas() { *this = {}; }

private:
    void OnItemList(PacketReader& in);
    void OnItemUpdate(PacketReader& in);
    void OnEquipOnRet(PacketReader& in);
    void OnEquipOffRet(PacketReader& in);
    void OnUseItemRet(PacketReader& in);
    void OnDestroyItemRet(PacketReader& in);
    void OnMoveItemRet(PacketReader& in);
    void OnItemConfirmRet(PacketReader& in);
    void OnEquipComposeRet(PacketReader& in);
    void OnItemComposeRet();
    void OnSortBagItemRet(PacketReader& in);

    Player_Item* find(uint64_t uid);
    const Player_Item* mustOwn(uint64_t uid) const;
    void putInBag(Player_Item& item, uint8_t position);
    void ClearItemInBag(uint64_t uid);

    std::map<uint64_t, Player_Item> items_;
    std::array<uint64_t, kCapacity> slots_{};  // uids; 0 = free
    std::map<uint64_t, uint32_t> wearers_;     // by uid, of items that are yet to come
    Throttle sorting_;
};

extern PlayerItemsManager g_ItemsManager;

}  // namespace zav
