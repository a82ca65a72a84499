#include "sidegame/escort/ConvoyTipsShow.h"

#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/convoyLooks.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kPower = 8177, kTask = 8178, kRobberies = 8179, kGain = 8180;
constexpr Size kPanel{124, 112};
constexpr float kLeft = 8, kLineHeight = 14;
}  // namespace

ConvoyTipsShow::ConvoyTipsShow(const PlayerConvoy& escort)
{
    setSize(kPanel);
    setCovers(Covers::ownRect);
    addBackground();
    float y = kPanel.height + 1;
    const auto line = [&](const std::string& words, ColorStyle color) {
        return label({kLeft, y -= kLineHeight}, words, {.color = color});
    };
    label(rightOf(line(escort.name, 0), 10), formatText("Lv. %d", escort.level));
    if (escort.guildId != 0) line(formatText("<%s>", escort.guildName), 0);
    line(text(kPower, escort.power), 3);
    line(text(kTask, taskName(escort.taskLevel)), taskColor(escort.taskLevel));
    line(text(kRobberies, escort.robbedCount, g_NinjiaTaskTplMgr.rules().beRobbedNum), escort.isRobbedOut() ? 7 : 0);
    const ConvoyRewards loot = escort.loot();
    label({kLeft, y - 8}, text(kGain, loot.silver, loot.fame), {.color = kGreenText, .anchor = {0, 1}, .wrapsAt = 110});
}

}  // namespace zav
