// Everything the stronghold war plugs into the game.
#include "core/Feature.h"
#include "guild/battlefield/FBFightLayer.h"
#include "guild/battlefield/FBMyBattleReport.h"
#include "guild/battlefield/FamilyHoldDefencePlayerLayer.h"
#include "guild/management/FamilyManagement.h"
#include "guild/spoils/SpoilsPage.h"
#include "guild/war/FBBiddingCheck.h"
#include "guild/war/FBBiddingLayer.h"
#include "guild/war/FBStrongHoldLayer.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyHoldBetChooseLayer.h"
#include "guild/war/FamilyHoldBetLayer.h"

namespace zav {

using engine::make;
using Window = engine::Ref<engine::Node>;

static Window sampleBidBox()
{
    const FamilyBattle_Forts* fort = fortOf(1);
    if (!fort) return nullptr;
    return make<FBBiddingCheck>(*fort);
}

const Feature& warFeature()
{
    static const Feature feature{
        .name = "stronghold war",
        .packets = {route({{FamilyBattleData::kBaseInfo, FamilyBattleData::kMyBattles}},
                          [](NetPacket& packet) { FamilyBattleController::getPacketHandler(&packet); })},
        .tables = {{LoadStep::familyfortbattle, "Config/familyfortbattle.dat", into(g_FamilyBattleConfig)}},
        .windows = {window<FBStrongHoldLayer>("war map"),
                    window<FBBiddingLayer>("war bids"),
                    {"war bid box", sampleBidBox},
                    window<FamilyHoldBetLayer>("war bets"),
                    {"war stake box", []() -> Window { return make<FamilyHoldBetChooseLayer>(1, BetSide::attack, ""); }},
                    {"war line-up", []() -> Window { return make<FamilyHoldDefencePlayerLayer>(1, true); }},
                    window<FBFightLayer>("battlefield"),
                    window<FBMyBattleReport>("war reports"),
                    {"war spoils", []() -> Window { return make<SpoilsPage>(FamilyManagement::kPageSize); }}},
        .leavingWorld = {{Leaving::guildWar, [] { g_FamilyBattleData.clearData(); }}},
        .doors = {{Door::strongholdWar, [](uint32_t) { FamilyBattleData::enterWar(); }}},
    };
    return feature;
}

}  // namespace zav
