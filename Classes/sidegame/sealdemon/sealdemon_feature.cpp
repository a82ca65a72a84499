// Everything the sealing of the demon plugs into the game.
#include "core/Feature.h"
#include "sidegame/sealdemon/GolemData.h"
#include "sidegame/sealdemon/GolemLayer.h"
#include "sidegame/sealdemon/GolemReward.h"

namespace zav {

const Feature& sealDemonFeature()
{
    static const Feature feature{
        .name = "seal demon",
        .packets = {route({{GolemData::kState, GolemData::kSeatsChanged}},
                          [](NetPacket& packet) { g_GolemData.OnPacket(&packet); })},
        .windows = {window<GolemLayer>("seal demon"),
                    {"seal demon result", []() -> engine::Ref<engine::Node> { return engine::make<GolemReward>(true); }}},
        .leavingWorld = {{Leaving::sealDemon, [] { g_GolemData.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::callSealHelp,
                       [](const AlertParameters&) { g_GolemData.sendSealMonster(SealMode::helper); }}},
        .doors = {{Door::sealDemon, [](uint32_t) { GolemData::sendOutMonsterInfo(); }}},
    };
    return feature;
}

}  // namespace zav
