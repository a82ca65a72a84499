// What the core itself plugs into the game.
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/LoaderManager.h"
#include "core/ui/MapResourceManager.h"
#include "core/ui/PopUpManager.h"

namespace zav {

const Feature& coreFeature()
{
    static const Feature feature{
        .name = "core",
        .packets = {route({770}, PlayerDataProxy::OnModuleOpen)},
        .leavingWorld = {{Leaving::gameData, GameData::dispose},
                         {Leaving::mapResources, MapResourceManager::removeAllMapRes},
                         {Leaving::popUps, PopUpManager::dispose},
                         {Leaving::loader, LoaderManager::removeLoader}},
    };
    return feature;
}

}  // namespace zav
