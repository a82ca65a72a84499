// What the dungeon copies plug into the game.
#include "core/Feature.h"
#include "engine/base/Notifications.h"
#include "map/dungeons/CopyBoxPanel.h"
#include "map/dungeons/CopyScorePanel.h"
#include "map/dungeons/MapCopyPanel.h"
#include "map/dungeons/MapCopyPanel2.h"
#include "map/dungeons/SweepView.h"

namespace zav {

using engine::make;

namespace {
template <class Reply>
PacketRoute postAs(std::string_view name)
{
    return route({Reply::code}, [name](NetPacket& packet) {
        PacketReader in(packet);
        engine::post(name, Reply::read(in));
    });
}

const PSVRCopyScore kSampleScore{.attackScore = 47, .defenceScore = 38, .experience = 600, .bonus = 1, .extra = 20, .grade = 2};
const std::vector<RewardVO> kSampleBox = {{.type = uint8_t(RewardType::silver), .count = 500}};
const std::vector<MapCopyVO> kSampleElites = {{201, 3, 2}, {202, 1, 3}};
}  // namespace

const Feature& dungeonsFeature()
{
    static const Feature feature{
        .name = "dungeons",
        .packets = {postAs<PGetCopyInfo>(kCopiesListed), postAs<PResetCopyNum>(kCopiesReset)},
        .windows = {window<MapCopyPanel>("copies"),
                    window<MapCopyPanel2>("elite copies"),
                    {"sweep", [] { return make<SweepView>(101, 3); }},
                    {"elite sweep", [] { return make<SweepView>(1, kSampleElites); }},
                    {"copy score", [] { return make<CopyScorePanel>(kSampleScore); }},
                    {"copy box", [] { return make<CopyBoxPanel>(1, kSampleBox); }}},
    };
    return feature;
}

}  // namespace zav
