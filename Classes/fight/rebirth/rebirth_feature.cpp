// Everything the rebirth copies plug into the game.
#include "core/Feature.h"
#include "fight/rebirth/RebornController.h"
#include "map/MapMode.h"

namespace zav {

namespace {

struct RebirthMap : MapMode {
    void cameBack() override { RebornController::openMainView(RebornController::kAtLastChapter); }
};

MapMode& rebirthMap()
{
    static RebirthMap mode;
    return mode;
}

}  // namespace

const Feature& rebirthFeature()
{
    static const Feature feature{
        .name = "rebirth",
        .packets = {route({{RebornController::kChapters, RebornController::kStarReward}},
                          [](NetPacket& packet) { RebornController::protocolHandler(&packet); })},
        .leavingWorld = {{Leaving::rebirth, RebornController::clearData}},
        .maps = {{{kRebirthMap}, rebirthMap}},
    };
    return feature;
}

}  // namespace zav
