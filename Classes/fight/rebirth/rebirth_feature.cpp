// Everything the rebirth copies plug into the game.
#include "core/Feature.h"
#include "fight/rebirth/RFightView.h"
#include "fight/rebirth/RRankView.h"
#include "fight/rebirth/RebirthView.h"
#include "fight/rebirth/RebornPropTipView.h"
#include "map/MapMode.h"

namespace zav {

using engine::make;

namespace {

constexpr RebirthStage kSampleStage{1, 101, kCommonRebirth};

struct RebirthMap : MapMode {
    void cameBack() override { RebornController::openMainView(RebornController::kAtLastChapter); }
};

MapMode& rebirthMap()
{
    static RebirthMap mode;
    return mode;
}

engine::Ref<engine::Node> openMainView()
{
    RebornController::openMainView(RebornController::kAtChapters);
    return RebirthView::live();
}

}  // namespace

const Feature& rebirthFeature()
{
    static const Feature feature{
        .name = "rebirth",
        .packets = {route({{RebornController::kChapters, RebornController::kStarReward}},
                          [](NetPacket& packet) { RebornController::protocolHandler(&packet); })},
        .windows = {{"rebirth", openMainView},
                    {"rebirth group",
                     [] { return make<RFightView>(kSampleStage.chapterId, ProtocolRebirthInfo{kSampleStage.groupId}); }},
                    {"rebirth bonus", [] { return make<RebornPropTipView>(kSampleStage, ProtocolRebirthGroupInfo(), true); }},
                    {"rebirth random bonus",
                     [] { return make<RebornPropTipView>(kSampleStage, ProtocolRebirthGroupInfo(), false); }},
                    window<RRankView>("rebirth ranking")},
        .leavingWorld = {{Leaving::rebirth, RebornController::clearData}},
        .maps = {{{kRebirthMap}, rebirthMap}},
        .newDay =
            [] {
                if (RebirthView::live()) RebornController::CmdChapters();
            },
    };
    return feature;
}

}  // namespace zav
