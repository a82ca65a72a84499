// Everything the ninja road plugs into the game.
#include "core/Feature.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"
#include "sidegame/ninjaroad/NinjaRoldController.h"

namespace zav {

namespace {

NinjaRoldController& road() { return NinjaRoldController::getInstance(); }
NinjaDataProxy& data() { return *NinjaDataProxy::getInstance(); }

void forgetRoad()
{
    road().dispose();
    data().state = {};
    data().walksFreely = false;
}

}  // namespace

const Feature& ninjaRoadFeature()
{
    static const Feature feature{
        .name = "ninja road",
        .packets = {route({{PSVRNinjiaRoldInfo::code, PFamilyScoreInfo::code}},
                          [](NetPacket& p) { road().ninjaRoldProtocolHandler(p); })},
        .tables = {{LoadStep::onFirstUse, NinjaDataProxy::kFile, [](const std::string&) { return data().loadConfig(true); }}},
        .leavingWorld = {{Leaving::ninjaRoad, forgetRoad}},
        .maps = {{{kNinjaRoadMap}, []() -> MapMode& { return road(); }}},
        .doors = {{Door::ninjaRoad, [](uint32_t gameId) { road().enter(int(gameId)); }}},
        .newDay = [] { data().isNewDay = true; },
    };
    return feature;
}

}  // namespace zav
