#include "map/story/PlotController.h"

#include "core/config/MapTables.h"
#include "core/config/PlotTables.h"
#include "engine/base/Log.h"
#include "engine/ui/TextField.h"
#include "map/MapMode.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/story/PlotLayer.h"

namespace zav {

namespace {

const ConfigScenePlayMovie* storyAt(PlotTrigger trigger)
{
    const MapCopyVO& copy = mapData().currentCopy;
    const bool mayPlay = copy.star == 0 && (trigger == kOnLeaving || MapScene::mapType() == kCopyMap);
    const ConfigCopyVO* row = mayPlay ? copy.getConfigCopyInfo() : nullptr;
    if (!row || (trigger == kOnLeaving && row->mapid != MapScene::currentMapData->id)) return nullptr;
    return PlotTables::getConfigMovieByCopyIdAndTriggerType(copy.copyId, trigger);
}

void play(const ConfigScenePlayMovie& story, std::function<void()> whenOver)
{
    engine::Node& stage = *g_MapScene->getPlotLayer();
    stage.removeAll();
    engine::closeKeyboardUnder(stage);
    stage.add(engine::make<PlotLayer>(std::move(whenOver)))->enterPlotScene(story.scenario_id);
}

}  // namespace

bool PlotController::isActive() { return PlotLayer::live() != nullptr; }

bool PlotController::startPlayMovie()
{
    const ConfigScenePlayMovie* story = storyAt(kOnEntering);
    if (story) play(*story, [] { g_MapScene->showSceneTips(MapScene::currentMapData->name); });
    return story != nullptr;
}

void PlotController::playExitCopyMovie(const MObect& result)
{
    const auto showScore = [result] { g_MapScene->showScorePanel(result); };
    if (const ConfigScenePlayMovie* story = storyAt(kOnLeaving)) return play(*story, showScore);
    engine::log("当前无出剧情跳过剧情");
    showScore();
}

}  // namespace zav
