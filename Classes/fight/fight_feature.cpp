// What the battles and the advisor plug into the game.
#include "core/Feature.h"
#include "fight/battle/FightConfig.h"
#include "fight/battle/FightController.h"
#include "fight/result/FCapacityController.h"

namespace zav {

namespace {

Dialogue askAdvisor(uint32_t)
{
    FCapacityController::sendProtocol();
    return Dialogue::closes;
}
}  // namespace

const Feature& fightFeature()
{
    static const Feature feature{
        .name = "fight",
        .packets = {route({FCapacityController::kAnalysis},
                          [](NetPacket& p) { FCapacityController::getInstance()->protocolHandler(&p); }),
                    route({FightController::kWeakestSystem},
                          [](NetPacket& p) { FightController::getInstance()->protocolHandlerToGetData(&p); })},
        .tables = {{LoadStep::jumpconfig, "Config/jumpconfig.dat", into(g_FightConfig)},
                   {LoadStep::onFirstUse, "Config/weaksystem.dat",
                    [](auto&) { return FCapacityController::getInstance()->loadingWeakSystemConfig(); }}},
        .leavingWorld = {{Leaving::advisor, [] { FCapacityController::getInstance()->clear(); }},
                         {Leaving::fight, [] { FightController::getInstance()->dispose(); }}},
        .npcFunctions = {{npcAdvises, askAdvisor}},
    };
    return feature;
}

}  // namespace zav
