// Everything the training ground plugs into the game.
#include "core/Feature.h"
#include "core/data/modules.h"
#include "sidegame/training/GodMountain.h"
#include "sidegame/training/GodMountainTemplateMgr.h"
#include "sidegame/training/TrainingMainLayer.h"

namespace zav {

namespace {

void openGround(uint32_t) { TrainingMainLayer::openOnce(); }

void leave()
{
    g_GodMountain.ClearDatas();
    TrainingMainLayer::isNeedGuide = false;
}

}  // namespace

const Feature& trainingGroundFeature()
{
    static const Feature feature{
        .name = "trainingGround",
        .packets = {route({{GodMountain::kData, GodMountain::kFight}}, to(g_GodMountain))},
        .tables = {{LoadStep::sorvelhill, "Config/sorvelhill.dat", into(g_GodMountainTemplateMgr)}},
        .leavingWorld = {{Leaving::godMountain, leave}},
        .confirmed = {{AlertGoldType::speedUpTraining, [](const AlertParameters&) { GodMountain::CmdPutOil(); }}},
        .doors = {{Door::trainingGround, openGround}},
        .newModules = {{kTrainingGroundModule, [] { TrainingMainLayer::isNeedGuide = true; }}},
    };
    return feature;
}

}  // namespace zav
