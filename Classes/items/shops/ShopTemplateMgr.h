#pragma once
// What the shops sell, and what the mysterious merchant may have. His goods themselves are the server's choice.
#include "core/config/Table.h"

#include <array>

namespace zav {

enum class SaleType : uint8_t { silver = 1, gold, item, shadowPills };  // the item table has the amount
enum class LimitType : uint8_t { none, daily, total };

struct GoodsTemplate {
    uint32_t goodsid;  // an item
    SaleType saletype;
    int32_t buylimit;
    LimitType limittype;
    std::string limitdes;
    static GoodsTemplate read(const XmlRow& row);
};

struct ShopTemplate {
    enum Type : uint8_t { items = 0, shadowPills = 2 };
    uint32_t shopid;
    std::string shopname;
    uint8_t shoptype;
    Table<GoodsTemplate> goods = {};

    const GoodsTemplate* GetGoodsTpl(uint32_t goodsId) const { return goods.find(goodsId); }
    static ShopTemplate read(const XmlRow& row);
};

class ShopTemplateMgr {
public:
    uint32_t penstoreid = 0;  // the shop that the bag's button opens

    const ShopTemplate* GetShopTpl(uint32_t shopId) const { return shops_.find(shopId); }
    const GoodsTemplate* GetGoodsTpl(uint32_t shopId, uint32_t goodsId) const;
    uint32_t GetShadowPillShopId() const;  // 0: there is none
    size_t GetCount() const { return shops_.size(); }

    bool LoadConfig(const std::string& file);
    void replaceBy(const ShopTemplateMgr& other) { shops_.replace({other.shops_.begin(), other.shops_.end()}); }

private:
    Table<ShopTemplate> shops_;
};

struct MystShopWarehouseTemplate {         // what the merchant has for heroes of some levels
    int32_t lowlevel, highlevel;           // from the one to below the other
    std::array<uint32_t, 20> goodsgroups;  // 0: none
    static MystShopWarehouseTemplate read(const XmlRow& row);
};

struct MystShopGoodsGroupItemTemplate {  // one of a group: a draw between the counts gives it
    uint32_t goodsgroup, itemid;
    uint8_t itemnum;
    uint32_t mincount, maxcount;
    static MystShopGoodsGroupItemTemplate read(const XmlRow& row);
};

class MystShopTemplateMgr {
public:
    int GetRefreshIntervalTime() const { return refreshTime_; }
    int GetMaxRefreshNumEachDay() const { return prices_.empty() ? 0 : int(std::prev(prices_.end())->first); }
    uint32_t GetConsumeGoldByRefreshNum(int number) const { return prices_.value(uint32_t(number)); }  // of the day, from 1
    int GetVipLevelByRefreshNum(int number) const { return vipLevels_.value(uint32_t(number)); }       // that it needs
    const MystShopWarehouseTemplate* GetWarehouseTplByLvl(int level) const;
    const MystShopGoodsGroupItemTemplate* GetGoodsGroupTpl(uint32_t group, uint32_t number) const;

    bool LoadConfig(const std::string& file);

private:
    int refreshTime_ = 0;
    Table<uint32_t> prices_;
    Table<int32_t> vipLevels_;
    OrderedRows<MystShopWarehouseTemplate> warehouses_;
    OrderedRows<MystShopGoodsGroupItemTemplate> goods_;
};

extern ShopTemplateMgr g_ShopTemplateMgr, g_ActivityShopTemplateMgr;
extern MystShopTemplateMgr g_MystShopTemplateMgr;

}  // namespace zav
