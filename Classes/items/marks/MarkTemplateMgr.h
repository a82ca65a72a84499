#pragma once
// Every fixed fact about marks: "Config/mark.dat". A lookup gives null when there is no such row.
#include "core/config/Table.h"

namespace zav {

enum class MarkKind : uint8_t {
    ordinary = 1,
    fragment,    // picked up, it adds to the fragments and takes no place in the bag
    junk,        // can only be sold
    devourer,    // absorbs any other kind
    experience,  // is absorbed by any other kind
};

struct MarkTemplate {  // one level of one mark
    struct Bonus {
        int32_t attribute, value;
        std::string tip;
        int32_t unlockedBy;  // a mark id
        std::string lockedTip;
    };
    uint32_t id;
    std::string name;
    int32_t level;
    MarkKind kind;
    int32_t quality;
    uint32_t nextId;               // the row of the next level
    std::vector<uint32_t> groups;  // a partner wears one mark of a group
    int32_t levelUpTotal;          // the experience at which it passes to the next row; -1 on the last level
    int32_t worth;                 // experience for the mark that absorbs it
    std::string icon;              // the sheet "UI/ICON", whose frames play
    int32_t price;
    int32_t useLevel;
    Bonus bonuses[2];
    static MarkTemplate read(const XmlRow& row);
};

struct MarkHostTemplate {
    int32_t number;  // from 1
    std::string name;
    int32_t cost;  // silver for one hunt
    std::string icon;
    int32_t dropBag, nextHostChance;
    static MarkHostTemplate read(const XmlRow& row);
};

struct MarkSlotTemplate {
    uint8_t partnerLevel;  // at which it opens
    int32_t number;        // from 1
    static MarkSlotTemplate read(const XmlRow& row);
};

struct MarkVipsTemplate {  // lighting a host for gold
    uint8_t vipLevel;
    int32_t host, gold, dropBag, nextHostChance;
    static MarkVipsTemplate read(const XmlRow& row);
};

struct MarkShopTemplate {
    enum Currency : int32_t { fragments = 1, silver };
    uint32_t markId;
    int32_t price, level;
    int32_t currency;
    static MarkShopTemplate read(const XmlRow& row);
};

struct MarkSpecialTypesTemplate {
    uint8_t type;
    int32_t dropBag;
    static MarkSpecialTypesTemplate read(const XmlRow& row);
};

struct MarkDropsTemplate {
    uint32_t dropBag, markId, lowest, highest;
    static MarkDropsTemplate read(const XmlRow& row);
};

enum class HuntComfort : uint8_t { oneKeyHunt = 1, autoMerge, callUp };

struct MarkVipFuncTemplate {
    enum WhenClosed : uint8_t { hidden = 1, disabled };  // its button
    HuntComfort kind;
    int32_t vipLevel, playerLevel;  // -1: not asked for
    uint8_t whenClosed;
    int32_t uses;  // -1: without limit
    static MarkVipFuncTemplate read(const XmlRow& row);
};

class MarkTemplateMgr {
public:
    bool LoadConfig(const std::string& file);

    const MarkTemplate* GetMarkTpl(uint32_t markId) const { return marks_.find(markId); }
    bool isFragment(uint32_t markId) const { return GetMarkTpl(markId) && GetMarkTpl(markId)->kind == MarkKind::fragment; }
    const MarkHostTemplate* GetMarkHostTpl(int number) const { return hosts_.find(number); }
    const MarkSlotTemplate* GetMarkSlotTpl(int number) const { return slots_.find(number); }
    const MarkShopTemplate* GetMarkShopTpl(uint32_t markId) const { return shop_.find(markId); }
    const MarkVipsTemplate* GetMarkVipTpl(int vipLevel) const;
    const MarkSpecialTypesTemplate* GetMarkSpecialTypeTpl(int type) const;
    const MarkDropsTemplate* GetMarkDropTpl(uint32_t number, uint32_t dropBag) const;
    const MarkVipFuncTemplate* GetMarkVipFuncTpl(HuntComfort kind) const;
    // The row of exactly that level; else the lowest for one without VIP, the highest for one above them all.
    const MarkVipFuncTemplate* GetCallUpVipFuncTpl(int vipLevel) const;
    static bool IsVipFuncOpen(const MarkVipFuncTemplate& function, int vipLevel, int playerLevel);  // either is enough

    const Table<MarkHostTemplate, int>& GetMarkHostMap() const { return hosts_; }
    const Table<MarkShopTemplate>& shop() const { return shop_; }

private:
    Table<MarkTemplate> marks_;
    Table<MarkHostTemplate, int> hosts_;
    Table<MarkSlotTemplate, int> slots_;
    OrderedRows<MarkVipsTemplate> vipHosts_;
    Table<MarkShopTemplate> shop_;
    OrderedRows<MarkSpecialTypesTemplate> specialTypes_;
    OrderedRows<MarkDropsTemplate> drops_;
    OrderedRows<MarkVipFuncTemplate> comforts_;
};

extern MarkTemplateMgr g_MarkTemplateMgr;

}  // namespace zav
