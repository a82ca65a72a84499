#include "sidegame/escort/convoyLooks.h"

#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "core/data/PlayerDataProxy.h"

namespace zav {

namespace {

constexpr int kNeedsVip = 1125;

struct Look {
    const char* letter;
    int name;
    ColorStyle color;
};
constexpr Look kLooks[kTaskLevels] = {{"D", 8163, 0}, {"C", 8166, 9}, {"B", 8167, 10}, {"A", 8168, 8}, {"S", 8169, 2}};

bool isKnown(int taskLevel) { return taskLevel >= 0 && taskLevel < kTaskLevels; }
const Look& lookOf(int taskLevel) { return kLooks[isKnown(taskLevel) ? taskLevel : 0]; }

}  // namespace

std::string taskIcon(int taskLevel) { return std::string("taskIcon_") + lookOf(taskLevel).letter; }
std::string taskBadge(int taskLevel) { return std::string("icon_") + lookOf(taskLevel).letter; }
std::string taskName(int taskLevel) { return isKnown(taskLevel) ? text(lookOf(taskLevel).name) : ""; }
ColorStyle taskColor(int taskLevel) { return lookOf(taskLevel).color; }

void spendGoldAsVip(AlertGoldType question, ConvoyShortcut shortcut, uint32_t price)
{
    const int needed = g_NinjiaTaskTplMgr.vipLevelFor(shortcut);
    if (hero().vipLevel < needed) return Alert::show(text(kNeedsVip, needed));
    spendGold(question, {needed, price});
}

}  // namespace zav
