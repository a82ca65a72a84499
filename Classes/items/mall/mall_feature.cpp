// Everything the gold mall plugs into the game.
#include "core/Feature.h"
#include "items/mall/MallConfigData.h"
#include "items/mall/MallData.h"

namespace zav {

const Feature& mallFeature()
{
    static const Feature feature{
        .name = "mall",
        .packets = {route({{1017, 1020}}, to(g_MallData))},
        .tables = {{LoadStep::market, "Config/market.dat", into(g_MallConfigData)}},
        .leavingWorld = {{Leaving::ordinaryShop, [] { g_MallData.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::buyGoods,
                       [](const AlertParameters& chosen) {
                           MallData::CmdBuyProduct(uint16_t(chosen.number(4)), uint32_t(chosen.number(5)));
                       }}},
    };
    return feature;
}

}  // namespace zav
