// Everything the arena plugs into the game.
#include "core/Feature.h"
#include "fight/arena/ArenaData.h"

namespace zav {

const Feature& arenaFeature()
{
    static const Feature feature{
        .name = "arena",
        .packets = {route({{ArenaData::kBaseInfo, ArenaData::kBattleReport}}, to(g_ArenaData))},
        .leavingWorld = {{Leaving::arena, [] { g_ArenaData.clearData(); }}},
        .confirmed = {{AlertGoldType::buyChallenge, [](const AlertParameters&) { ArenaData::CmdAddChallengeCount(); }}},
    };
    return feature;
}

}  // namespace zav
