// Everything the forbidden art plugs into the game.
#include "core/Feature.h"
#include "sidegame/forbidden/Planting.h"

namespace zav {

const Feature& forbiddenArtFeature()
{
    using Parameters = const AlertParameters&;
    static ForbiddanceData& data = g_ForbiddanceData;
    static const Feature feature{
        .name = "forbiddenArt",
        .packets = {route({{ForbiddanceData::kInfo, ForbiddanceData::kBuyPill}}, to(data))},
        .leavingWorld = {{Leaving::forbiddenArt, [] { data = {}; }}},
        .confirmed = {{AlertGoldType::buyBloodPill, [](Parameters) { data.CmdBuyBloodPill(); }},
                      {AlertGoldType::unsealPosition, [](Parameters) { data.CmdUnsealPos(); }},
                      {AlertGoldType::raiseSealPosition, [](Parameters p) { data.CmdLevelupSealPos(uint8_t(p.number(1))); }},
                      {AlertGoldType::refreshSeal, [](Parameters p) { data.CmdRefreshSeal(uint8_t(p.number(1))); }},
                      {AlertGoldType::topSealLevel, [](Parameters p) { data.CmdTopSealLevel(uint8_t(p.number(2))); }}},
        .doors = {{Door::forbiddenArt, [](uint32_t) { data.CmdForbiddanceInfo(); }}},
    };
    return feature;
}

}  // namespace zav
