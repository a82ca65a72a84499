#include "items/shops/ShopTemplateMgr.h"

namespace zav {

ShopTemplateMgr g_ShopTemplateMgr, g_ActivityShopTemplateMgr;
MystShopTemplateMgr g_MystShopTemplateMgr;

GoodsTemplate GoodsTemplate::read(const XmlRow& row)
{
    return {.goodsid = row["goodsid"],
            .saletype = SaleType(uint8_t(row["saletype"])),
            .buylimit = row["buylimit"],
            .limittype = LimitType(uint8_t(row["limittype"])),
            .limitdes = row["limitdes"]};
}

ShopTemplate ShopTemplate::read(const XmlRow& row)
{
    ShopTemplate shop{.shopid = row["shopid"], .shopname = row["shopname"], .shoptype = row["shoptype"]};
    shop.goods.read(row, Repeated::keepsFirst, &GoodsTemplate::goodsid);
    return shop;
}

bool ShopTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        shops_.read(root.child(1), Repeated::keepsFirst, &ShopTemplate::shopid);
        penstoreid = root.child(2).record()["penstoreid"];
    });
}

const GoodsTemplate* ShopTemplateMgr::GetGoodsTpl(uint32_t shopId, uint32_t goodsId) const
{
    const ShopTemplate* shop = GetShopTpl(shopId);
    return shop ? shop->GetGoodsTpl(goodsId) : nullptr;
}

uint32_t ShopTemplateMgr::GetShadowPillShopId() const
{
    for (const auto& [id, shop] : shops_)
        if (shop.shoptype == ShopTemplate::shadowPills) return id;
    return 0;
}

MystShopWarehouseTemplate MystShopWarehouseTemplate::read(const XmlRow& row)
{
    MystShopWarehouseTemplate warehouse{.lowlevel = row["lowlevel"], .highlevel = row["highlevel"]};
    int place = 0;
    for (uint32_t& group : warehouse.goodsgroups) group = row[("goodsgroup" + std::to_string(++place)).c_str()];
    return warehouse;
}

MystShopGoodsGroupItemTemplate MystShopGoodsGroupItemTemplate::read(const XmlRow& row)
{
    return {row["goodsgroup"], row["itemid"], row["itemnum"], row["mincount"], row["maxcount"]};
}

// The third section is another list of warehouses, which nobody asks for.
bool MystShopTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        refreshTime_ = root.child(1).record()["refreshtime"];
        warehouses_.read(root.child(2));
        goods_.read(root.child(4));
        prices_.readPairs(root.child(5), Repeated::keepsLast, "refreshnum", "needgold");
        vipLevels_.readPairs(root.child(5), Repeated::keepsLast, "refreshnum", "needviplevel");
    });
}

const MystShopWarehouseTemplate* MystShopTemplateMgr::GetWarehouseTplByLvl(int level) const
{
    for (const MystShopWarehouseTemplate& row : warehouses_)
        if (row.lowlevel <= level && level < row.highlevel) return &row;
    return nullptr;
}

const MystShopGoodsGroupItemTemplate* MystShopTemplateMgr::GetGoodsGroupTpl(uint32_t group, uint32_t number) const
{
    for (const MystShopGoodsGroupItemTemplate& row : goods_)
        if (row.goodsgroup == group && row.mincount <= number && number <= row.maxcount) return &row;
    return nullptr;
}

}  // namespace zav
