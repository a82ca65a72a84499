// What the map scene plugs into the game.
#include "core/Feature.h"
#include "login/account/PlatformManager.h"
#include "map/MapMode.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/scene/PraticeInfoPanel.h"
#include "map/worldmap/WorldLayer.h"

namespace zav {

const Feature& mapFeature()
{
    static const Feature feature{
        .name = "map",
        .windows = {window<PraticeInfoPanel>("practice"), window<WorldLayer>("world map")},
        .leavingWorld = {{Leaving::mapData, MapDataProxy::dispose}, {Leaving::floatButton, PlatformManager::hideFloatButton}},
        .confirmed = {{AlertGoldType::leaveCopy, [](const AlertParameters&) { g_MapScene->goOnErrand(); }}},
        .enterWorld = MapScene::enterToStage,
        .expectsManyPackets = [] { return isBossMap(MapScene::mapType()); },
    };
    return feature;
}

}  // namespace zav
