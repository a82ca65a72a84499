// Everything the stronghold war plugs into the game.
#include "core/Feature.h"
#include "guild/war/FamilyBattleConfig.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"

namespace zav {

const Feature& warFeature()
{
    static const Feature feature{
        .name = "stronghold war",
        .packets = {route({{FamilyBattleData::kBaseInfo, FamilyBattleData::kMyBattles}},
                          [](NetPacket& packet) { FamilyBattleController::getPacketHandler(&packet); })},
        .tables = {{LoadStep::familyfortbattle, "Config/familyfortbattle.dat", into(g_FamilyBattleConfig)}},
        .leavingWorld = {{Leaving::guildWar, [] { g_FamilyBattleData.clearData(); }}},
        .doors = {{Door::strongholdWar, [](uint32_t) { FamilyBattleData::enterWar(); }}},
    };
    return feature;
}

}  // namespace zav
