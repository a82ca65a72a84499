#include "map/scene/MapLoader.h"

#include "Components/windows/LoaderManager.h"
#include "Net/messages/MapMessages.h"
#include "ResLoader/AssetsUpdateManager.h"
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"
#include "core/config/RuleTables.h"
#include "core/data/NativeUserData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/SoundController.h"
#include "core/text/showHint.h"
#include "core/ui/MapBackground.h"
#include "core/ui/MapResourceManager.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "fight/fight.h"
#include "login/account/KWAccountServerManager.h"
#include "map/MapMode.h"
#include "map/figures/IRoleBaseView.h"
#include "map/guide/GameGuideController.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapFigures.h"
#include "map/scene/MapScene.h"
#include "map/scene/PraticeInfoPanel.h"
#include "map/story/PlotController.h"
#include "map/tasks/TaskController.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr uint8_t kOpeningCopyGuide = 0;
constexpr int kFirstLevelAfterOpening = 2;
constexpr int kCannotEnter = 2141;

bool isOpeningCopy(const MapVO& map)
{
    const ConfigGuide* opening = RuleTables::getGuideData(kOpeningCopyGuide);
    return map.maptype == kCopyMap && opening && opening->triggerparam == map.id;
}

void findExit(const MapVO& map)
{
    map.exitx = map.exity = 0;
    for (const TaskFindVO* point : MapModelLocator::getTaskFindsByMapId(map.id)) {
        if (point->npcid != kExitNpc) continue;
        map.exitx = point->centerx;
        map.exity = point->centery;
    }
}

void resetModes(const MapVO& next)
{
    for (const Feature* feature : features())
        for (const MapKind& kind : feature->maps) kind.mode().reset(next);
}

std::string musicFile() { return "Sound/" + MapScene::currentMapData->music + ".m4a"; }

}  // namespace

MapLoader::MapLoader(MapScene& scene) : scene_(scene)
{
    observe(this, kMusicSwitchedOn, [this] { playMusic(); });
}

void MapLoader::initMap()
{
    const MapVO* map = MapScene::currentMapData = MapModelLocator::getMapInfoByMapId(hero().mapId);
    if (!map) {
        logFault("the hero is on the unknown map %u", hero().mapId);
        showHint(text(kCannotEnter));
        return after(this, 0, "give up", [] { post(kBackToStartPage); });  // not while the scene is entering
    }
    if (isOpeningCopy(*map)) {
        isNewer_ = hero().level < kFirstLevelAfterOpening;
        mapData().currentCopy = {.copyId = map->id};
        if (AssetsUpdateManager::isThisDeviceJumpOpeningFight) return void(PQuitMapCopy::send());
    }
    enterMap(map->id);
}

void MapLoader::enterMap(uint32_t mapId)
{
    log("进入地图 %u", mapId);
    releaseBattleModels();
    SoundController::getInstance()->pauseMusic();
    scene_.getPlotLayer()->removeAll();
    const MapVO* map = MapModelLocator::getMapInfoByMapId(mapId);
    if (!map) return logFault("there is no map %u", mapId);

    resetModes(*map);
    changeRecords(*map);
    scene_.prepareForCache();
    endWish();
    scene_.forgetTouchedRole();
    GameGuideController::mapChangeHandler();

    late_.clear();
    pendingFiles_ = HttpDownloadManager::getInstance()->pushResQueue(FileType::texture, getMapResArray(map), this);
    step_ = Step::download;
    LoaderManager::createLoader(LOADER_MODE::entering);
    post(kPracticeEnds);
}

void MapLoader::changeRecords(const MapVO& map)
{
    const MapVO* before = std::exchange(MapScene::currentMapData, &map);
    if (before && before->id != map.id) previousType_ = int(before->maptype);
    findExit(map);

    PlayerVO& hero = PlayerDataProxy::getPlayer();
    hero.mapId = map.id;
    if (map.maptype == kTownMap) hero.cityMapId = map.id;
    hero.actionState = kStanding;
    mapData().reset();
    mapData().isInFight = !scene_.getBattleLayer()->children().empty();  // it plays on over the new map
}

// --- the steps

void MapLoader::update()
{
    if (!step_ || !pendingFiles_.empty()) return;
    const Step step = *step_;
    step_ = step == Step::begin ? std::nullopt : std::optional(Step(int(step) + 1));
    switch (step) {
        case Step::download:
            return;
        case Step::loadPictures:
            return loadPictures();
        case Step::layGround:
            scene_.getHoweLayer()->removeAll();
            return scene_.showGround();
        case Step::addFigures:
            scene_.figures().restore();
            return post(kMapChanged);
        case Step::reveal:
            return reveal();
        case Step::begin:
            return begin();
    }
}

void MapLoader::loadPictures()
{
    scene_.closeWindows();
    MapResourceManager::addRes(MapScene::currentMapData);  // first: what both maps show stays
    MapResourceManager::removeRes(std::exchange(loaded_, MapScene::currentMapData));
}

void MapLoader::reveal()
{
    if (PlotController::startPlayMovie()) return;
    LoaderManager::removeLoader();
    playMusic();
}

void MapLoader::begin()
{
    if (isNewer_ && isBeginner_)
        log("isNewer && isBeginner");
    else if (!isNewer_ && (isBeginner_ || hero().level < kFirstLevelAfterOpening))
        AssetsPreDownloadController::getInstance()->wifiAutoDownload();
    isNewer_ = isBeginner_ = false;

    if (!PlotController::isActive()) scene_.showSceneTips(MapScene::currentMapData->name);  // else after the story
    scene_.changeMapGuide(MapScene::mapType() == kCopyMap);
    TaskController::onMapLoaded();
    MapScene::mode().start();
    if (MapMode* before = mapMode(std::exchange(previousType_, 0))) before->cameBack();
}

// --- music and downloads

void MapLoader::playMusic()
{
    const MapVO* map = MapScene::currentMapData;
    if (!map || map->music.empty() || scene_.isLeaving()) return;
    if (NativeUserData::getNativeUserDefaultData(UserDefaultType::music) != 1) return;
    if (!HttpDownloadManager::getInstance()->loadRes(FileType::sound, musicFile(), this))
        SoundController::getInstance()->playBackgroudSound(map->music);
}

void MapLoader::dataLoadCompletedHandler(FileType type, const std::string& name)
{
    std::erase(pendingFiles_, name);
    if (type == FileType::sound && !scene_.isLeaving() && name == musicFile())
        SoundController::getInstance()->playBackgroudSound(MapScene::currentMapData->music);
}

// The map is shown without it, until it comes after all.
void MapLoader::dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string&)
{
    if (std::erase(pendingFiles_, name) > 0) late_.emplace_back(type, name, code, [this] { scene_.showGround(); });
}

}  // namespace zav
