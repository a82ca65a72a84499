// What the dungeon copies plug into the game.
#include "Net/postMessage.h"
#include "map/dungeons/CopyBoxPanel.h"
#include "map/dungeons/CopyScorePanel.h"
#include "map/dungeons/MapCopyPanel.h"
#include "map/dungeons/MapCopyPanel2.h"
#include "map/dungeons/SweepView.h"

namespace zav {

using engine::make;

namespace {
const PSVRCopyScore kSampleScore{.attackScore = 47, .defenceScore = 38, .experience = 600, .bonus = 1, .extra = 20, .grade = 2};
const std::vector<RewardVO> kSampleBox = {{.type = uint8_t(RewardType::silver), .count = 500}};
const std::vector<MapCopyVO> kSampleElites = {{201, 3, 2}, {202, 1, 3}};
}  // namespace

const Feature& dungeonsFeature()
{
    static const Feature feature{
        .name = "dungeons",
        .packets = {postMessage<PGetCopyInfo>(kCopiesListed), postMessage<PResetCopyNum>(kCopiesReset),
                    postMessage<PRaidCopy>(), postMessage<PSVRRaidCopy>(), postMessage<PRaidStopCopy>()},
        .windows = {window<MapCopyPanel>("copies"),
                    window<MapCopyPanel2>("elite copies"),
                    {"sweep", [] { return make<SweepView>(101, 3); }},
                    {"elite sweep", [] { return make<SweepView>(1, kSampleElites); }},
                    {"copy score", [] { return make<CopyScorePanel>(kSampleScore); }},
                    {"copy box", [] { return make<CopyBoxPanel>(1, kSampleBox); }}},
        .confirmed = {{AlertGoldType::resetCopy, [](const AlertParameters& p) { PResetCopyNum::send(uint32_t(p.number(1))); }}},
        .newDay =
            [] {
                if (auto* copies = MapCopyPanel::live()) copies->askAgain();
                if (auto* elites = MapCopyPanel2::live()) elites->askAgain();
            },
    };
    return feature;
}

}  // namespace zav
