// What the dungeon copies plug into the game.
#include "Net/postMessage.h"
#include "map/dungeons/MapCopyPanel.h"
#include "map/dungeons/MapCopyPanel2.h"

namespace zav {

const Feature& dungeonsFeature()
{
    static const Feature feature{
        .name = "dungeons",
        .packets = {postMessage<PGetCopyInfo>(kCopiesListed), postMessage<PResetCopyNum>(kCopiesReset),
                    postMessage<PRaidCopy>(), postMessage<PSVRRaidCopy>(), postMessage<PRaidStopCopy>()},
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
