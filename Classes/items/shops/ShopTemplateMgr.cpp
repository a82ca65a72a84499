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

// Between the two stand three sections from which the server draws the goods.
bool MystShopTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        refreshTime_ = root.child(1).record()["refreshtime"];
        prices_.readPairs(root.child(5), Repeated::keepsLast, "refreshnum", "needgold");
    });
}

}  // namespace zav
