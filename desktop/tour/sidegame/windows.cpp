// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "sidegame/BoardMessages.h"
#include "sidegame/beastcards/UISealResult.h"
#include "sidegame/beastcards/UITailMonster.h"
#include "sidegame/escort/ChooseConvoyTask.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/ConvoyMainLayer.h"
#include "sidegame/escort/ConvoyRobbedTipsShow.h"
#include "sidegame/escort/ConvoyTipsShow.h"
#include "sidegame/escort/EnemyListLayer.h"
#include "sidegame/escorthelp/ConvoyTaskListLayer.h"
#include "sidegame/forbidden/ForbiddanceMainLayer.h"
#include "sidegame/forbidden/Planting.h"
#include "sidegame/forbidden/PlantingChoice.h"
#include "sidegame/gemroad/GemShoplayer.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"
#include "sidegame/ninjaroad/RanklistPanel.h"
#include "sidegame/sealdemon/GolemLayer.h"
#include "sidegame/sealdemon/GolemReward.h"
#include "sidegame/training/TrainingMainLayer.h"

namespace desktop {

using namespace zav;
using engine::make;

namespace {

template <class Window>
engine::Ref<engine::Node> aboutSample()
{
    return make<Window>(PlayerConvoy{.playerId = 1, .level = 30, .taskLevel = 2, .name = "晚舟", .power = 9600});
}

engine::Ref<engine::Node> sampleStanding()
{
    NinjaDataProxy::getInstance()->loadConfig(false);
    return make<RanklistPanel>(PFamilyScoreInfo{.level = 2, .count = 7, .ranks = {{1, 7, "晚舟", 260}}});
}

}  // namespace

WindowLists sidegameWindows()
{
    return {
        {"beastCards",
         {window<UITailMonster>("beast cards"),
          {"beast cards result",
           [] {
               return make<UISealResult>(SealResult{120, 3000, 15, 40});
           }}}},
        {"escort",
         {window<ConvoyMainLayer>("escort hall"),
          window<ChooseConvoyTask>("escort chooser"),
          window<EnemyListLayer>("escort enemies"),
          {"rob confirmation", aboutSample<ConvoyRobbedTipsShow>},
          {"escort tip", aboutSample<ConvoyTipsShow>}}},
        {"escort help", {window<ConvoyTaskListLayer>("escort help")}},
        {"forbiddenArt",
         {window<ForbiddanceMainLayer>("forbidden art"),
          {"planting choice", [] { return make<PlantingChoice>(0); }},
          {"planting", [] { return make<Planting>(SealKind::experience, 1); }}}},
        {"gem road", {window<GemShoplayer>("gem shop")}},
        {"ninja road", {{"ninja road standing", sampleStanding}}},
        {"seal demon",
         {window<GolemLayer>("seal demon"),
          {"seal demon result", []() -> engine::Ref<engine::Node> { return make<GolemReward>(true); }}}},
        {"trainingGround", {window<TrainingMainLayer>("training ground")}},
    };
}

}  // namespace desktop
