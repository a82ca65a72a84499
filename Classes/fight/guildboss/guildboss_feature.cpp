// Everything the guild's reborn boss plugs into the game.
#include "core/Feature.h"
#include "fight/guildboss/RFData.h"

namespace zav {

const Feature& guildBossFeature()
{
    // Built at the first call and shared from then on, so the reference stays valid. The inner
    // pairs of the route are ranges, 1028 to 1030 and 10009 to 10012; 1027 belongs to neither the
    // pairs nor the single codes.
    static const Feature feature{
        .name = "guild boss",
        .packets = {route(
            {RFData::kInfo, RFData::kAttack, {RFData::kAuctionInfo, RFData::kExit}, {RFData::kHitPoints, RFData::kPeriodOver}},
            [](NetPacket& packet) { g_RFData.getPacket(&packet); })},
        .tables = {{LoadStep::rebornboss, "Config/rebornboss.dat", into(g_RFConfig)}},
        .leavingWorld = {{Leaving::familyReborn, [] { g_RFData.ClearData(); }}},
        .confirmed = {{AlertGoldType::attackReborn,
                       [](const AlertParameters&) { RFData::sendRFAttack(eRFAttack_Type::gold); }}},
    };
    return feature;
}

}  // namespace zav
