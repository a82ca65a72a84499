#pragma once
// What items there are, and what strengthening costs: "Config/item.dat", and the items of a timed activity. An activity's
// items may come after the player has got one, so keep an item's id and ask again.
#include "core/config/Table.h"
#include "core/data/RewardVO.h"
#include "engine/base/Geometry.h"

namespace zav {

// Any other number is a plain material.
enum class ITEM_TYPE : int32_t {
    gift = 11,
    recipe,      // turns the equipment `baseitem` into a better one
    fragment,    // and its `materials` make its `newitem`
    consumable,  // used on a partner
    fireworks,
    package,  // a gift that shows its contents beforehand
    inheritancePill,
    firstEquipment = 101,  // one for each body slot
};

inline constexpr int kBodySlots = 6;
int getPosByEquipType(ITEM_TYPE type);  // kBodySlots: it cannot be worn
inline ITEM_TYPE equipTypeAt(int bodySlot) { return ITEM_TYPE(int(ITEM_TYPE::firstEquipment) + bodySlot); }

struct ItemCount {
    uint32_t id = 0, count = 0;
    bool operator==(const ItemCount&) const = default;
};

struct SvrDropItem {     // one thing that a gift can hold
    int32_t rewardtype;  // a RewardType; -1 = nothing
    uint8_t groupno;
    int32_t lower_level, upper_level;  // of the hero, both included
    std::pair<int32_t, int32_t> rewardratio;
    uint32_t itemid;
    int32_t mincount, maxcount;
    static SvrDropItem read(const XmlRow& row);
};

struct EquipAttribute {
    int32_t base = 0, perLevel = 0;
    int32_t at(int strengthenLevel) const { return base + perLevel * (strengthenLevel - 1); }
};

struct ItemTemplate {
    uint32_t id;
    ITEM_TYPE type;
    uint8_t stackednumber;  // at least 1
    std::string name, commenttext, iconid, sound;
    std::vector<uint32_t> needclass;
    uint8_t needlevel, itemlevel;
    int32_t quality;
    int32_t strengthenlevel;
    float strengthenuseratio;  // scales what strengthening costs, and what it adds to the sale price
    EquipAttribute ninjitsudefence, leixlaegdefence, hp, ninjitsuattack, magicattack, leixlaegattack, initiative;
    uint32_t goldprice, buyprice;
    ItemCount itemprice;
    uint32_t saleprice;
    ItemCount baseitem;
    std::vector<ItemCount> materials, newitem;  // at most one product
    int32_t givegold, givecoin, giveexp;
    uint32_t outputcopy;                                      // the dungeon copy that drops it
    std::string effect;                                       // of fireworks: the sheet "UI/EFFECT"
    std::vector<SvrDropItem> contents = {};                   // a gift holds all of these,
    std::map<uint8_t, std::vector<SvrDropItem>> groups = {};  // and one of each group

    bool isEquipment() const { return getPosByEquipType(type) < kBodySlots; }
    bool isGift() const { return type == ITEM_TYPE::gift || type == ITEM_TYPE::fireworks || type == ITEM_TYPE::package; }
    bool canHold(RewardType reward) const;
    bool fitsClass(uint32_t partnerClass) const;
    static ItemTemplate read(const XmlRow& row);
};

class ItemTemplateMgr {
public:
    int needviplevel = 0;  // from which missing materials can be paid with gold

    const ItemTemplate* getItem(uint32_t id) const { return items_.find(id); }
    std::string nameOf(uint32_t id) const { return getItem(id) ? getItem(id)->name : ""; }

    void loadItem(const XmlRow& section) { items_.read(section, Repeated::keepsLast, &ItemTemplate::id); }
    bool loadOnlyItem(const std::string& file);
    void AppendDynData(const ItemTemplateMgr& other);  // its rows replace those of the same id

private:
    Table<ItemTemplate> items_;
};

struct ItemConfirmCfg {  // one level of strengthening
    uint8_t strengthenlevel;
    std::string strengthenname;
    uint32_t strengthenusecoin;  // to reach it
    uint32_t enhbasicsales;
    static ItemConfirmCfg read(const XmlRow& row);
};

class ItemConfirmCfgMgr {
public:
    const ItemConfirmCfg* GetItemConfirmCfg(int level) const { return levels_.find(uint32_t(level)); }
    void loadCfg(const XmlRow& section) { levels_.read(section, Repeated::keepsFirst, &ItemConfirmCfg::strengthenlevel); }

private:
    Table<ItemConfirmCfg> levels_;
};

extern ItemTemplateMgr g_ItemTemplateMgr;
extern ItemConfirmCfgMgr g_ItemConfirmCfgMgr;
bool loadItemConfig(const std::string& file);

uint32_t CalculateItemSalePrice(int strengthenLevel, const ItemTemplate& item);
engine::Color GetEquipColor(int quality);  // of its name

}  // namespace zav
