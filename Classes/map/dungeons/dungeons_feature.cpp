// What the dungeon copies plug into the game.
#include "Net/postMessage.h"
#include "core/Feature.h"
#include "map/dungeons/CopyPanel.h"

namespace zav {

const Feature& dungeonsFeature()
{
    static const Feature feature{
        .name = "dungeons",
        .packets = {postMessage<PGetCopyInfo>(kCopiesListed), postMessage<PResetCopyNum>(kCopiesReset),
                    postMessage<PRaidCopy>(), postMessage<PSVRRaidCopy>(), postMessage<PRaidStopCopy>()},
        .confirmed = {{AlertGoldType::resetCopy, [](const AlertParameters& p) { PResetCopyNum::send(uint32_t(p.number(1))); }}},
    };
    return feature;
}

}  // namespace zav
