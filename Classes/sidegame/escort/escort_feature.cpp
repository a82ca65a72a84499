// Everything the escorts plug into the game.
#include "core/Feature.h"
#include "core/data/modules.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/ConvoyMainLayer.h"
#include "sidegame/escort/ConvoyRob.h"

namespace zav {

namespace {

void forgetEscorts()
{
    g_Convoy.ClearDatas();
    ConvoyMainLayer::isNeedGuide = false;
}

void robWithPaidShadow(const AlertParameters& parameters) { Convoy::CmdRobConvoy(parameters.number(2), true, true); }

}  // namespace

const Feature& escortFeature()
{
    static const Feature feature{
        .name = "escort",
        .packets = {route({{Convoy::kList, Convoy::kLeaveHall}}, to(g_Convoy)),
                    route({ConvoyRob::kShadowsLeft}, to(g_ConvoyRob))},
        .tables = {{LoadStep::ninjiatask, "Config/ninjiatask.dat", into(g_NinjiaTaskTplMgr)}},
        .leavingWorld = {{Leaving::convoy, forgetEscorts}, {Leaving::shadowCalls, [] { g_ConvoyRob.ClearDatas(); }}},
        .confirmed = {{AlertGoldType::speedUpConvoy, [](const AlertParameters&) { Convoy::CmdSpeedupTask(); }},
                      {AlertGoldType::finishConvoy, [](const AlertParameters&) { Convoy::CmdImmediateFinish(); }},
                      {AlertGoldType::refreshConvoys, [](const AlertParameters&) { Convoy::CmdRefreshTask(); }},
                      {AlertGoldType::takeBestConvoy, [](const AlertParameters&) { Convoy::CmdRefreshToBestTask(); }},
                      {AlertGoldType::clearRobCooldown, [](const AlertParameters&) { Convoy::CmdClearRobCD(); }},
                      {AlertGoldType::robConvoyAgain, robWithPaidShadow}},
        .doors = {{Door::escort, [](uint32_t) { ConvoyMainLayer::openOnce(); }}},
        .newModules = {{kEscortModule, [] { ConvoyMainLayer::isNeedGuide = true; }}},
        .newDay = [] { g_Convoy.beginDay(); },
    };
    return feature;
}

}  // namespace zav
