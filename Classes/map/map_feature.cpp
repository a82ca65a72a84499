// What the map scene plugs into the game.
#include "Net/messages/CopyMessages.h"
#include "Net/messages/MapMessages.h"
#include "Net/postMessage.h"
#include "login/account/PlatformManager.h"
#include "map/MapMode.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"

namespace zav {

const Feature& mapFeature()
{
    static const Feature feature{
        .name = "map",
        .packets = {postMessage<PSVRPropChange>(),
                    postMessage<PSwitchMap>(),
                    postMessage<PQuitMapCopy>(),
                    postMessage<PPlayerMove>(),
                    postMessage<PSVRMove>(),
                    postMessage<PSVRPlayerAppear>(),
                    postMessage<PSVRPlayerDisappear>(),
                    postMessage<PPlayerReborn>(),
                    postMessage<PPlayerSetPratice>(),
                    postMessage<PSVRPoseChange>(),
                    postMessage<PSVRMonsterMove>(),
                    postMessage<PSVRMonsterAppear>(),
                    postMessage<PSVRMonsterDisappear>(),
                    postMessage<PAttackNPC>(),
                    postMessage<PSVRCopyScore>(),
                    postMessage<PSVRBoxAppear>(),
                    postMessage<PSVRBoxDisappear>(),
                    postMessage<PPickBoxItem>(),
                    postMessage<PBuyTili>(),
                    postMessage<PSVRSevenReward>(),
                    postMessage<PRewardSeven>()},
        .leavingWorld = {{Leaving::mapData, MapDataProxy::dispose}, {Leaving::floatButton, PlatformManager::hideFloatButton}},
        .confirmed = {{AlertGoldType::buyVigour, [](const AlertParameters&) { PBuyTili::send(); }},
                      {AlertGoldType::leaveCopy, [](const AlertParameters&) { g_MapScene->goOnErrand(); }}},
        .enterWorld = MapScene::enterToStage,
        .expectsManyPackets = [] { return isBossMap(MapScene::mapType()); },
    };
    return feature;
}

}  // namespace zav
