// Everything the sealing of the demon plugs into the game.
#include "core/Feature.h"
#include "sidegame/sealdemon/GolemData.h"

namespace zav {

const Feature& sealDemonFeature()
{
    static const Feature feature{
        .name = "seal demon",
        .packets = {route({{GolemData::kState, GolemData::kSeatsChanged}}, to(g_GolemData))},
        .leavingWorld = {{Leaving::sealDemon, [] { g_GolemData.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::callSealHelp,
                       [](const AlertParameters&) { g_GolemData.sendSealMonster(SealMode::helper); }}},
        .doors = {{Door::sealDemon, [](uint32_t) { GolemData::sendOutMonsterInfo(); }}},
    };
    return feature;
}

}  // namespace zav
