// Everything the gem road and its shop plug into the game.
#include "core/Feature.h"
#include "sidegame/gemroad/GemRoldController.h"
#include "sidegame/gemroad/GemRoldDataProxy.h"
#include "sidegame/gemroad/GemShoplayer.h"

namespace zav {

namespace {

GemRoldController& road() { return GemRoldController::getInstance(); }

void forgetRoad()
{
    road().dispose();
    GemRoldDataProxy::getInstance()->state = {};
    GemRoldDataProxy::getInstance()->mostFreeMoves = 0;
}

void openShop(uint32_t) { GemShoplayer::openOnce(); }

}  // namespace

const Feature& gemRoadFeature()
{
    static const Feature feature{
        .name = "gem road",
        .packets = {route({{PSVRGemRoadInfo::code, PGemTrigger::code}}, [](NetPacket& p) { road().protocolHandler(p); })},
        .tables = {{LoadStep::onFirstUse, GemRoldDataProxy::kFile,
                    [](const std::string&) { return GemRoldDataProxy::getInstance()->loadConfig(true); }}},
        .leavingWorld = {{Leaving::gemRoad, forgetRoad}},
        .confirmed = {{AlertGoldType::gemRoadSteps,
                       [](const AlertParameters& p) { road().tipsCloseHandler(int(p.number(1))); }}},
        .maps = {{{kGemRoadMap}, []() -> MapMode& { return road(); }}},
        .doors = {{Door::gemRoad, [](uint32_t) { road().enter(); }}, {Door::gemShop, openShop}},
        .newDay = [] { GemRoldDataProxy::getInstance()->beginDay(); },
    };
    return feature;
}

}  // namespace zav
