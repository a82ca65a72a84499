#include "sidegame/escort/ConvoyRobbedTipsShow.h"

#include "Components/questions/spendGold.h"
#include "core/text/commonTexts.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/ConvoyMainLayer.h"
#include "sidegame/escort/ConvoyRob.h"
#include "sidegame/escort/convoyLooks.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTitle = 8144, kName = 8145, kGuild = 8146, kPower = 8147, kHasHelper = 8148, kIsAlone = 8149,
              kShadowsLeft = 8150, kGain = 8151, kWithShadow = 8152, kAlone = 8153;
constexpr Size kPanel{250, 182};
constexpr float kMiddle = kPanel.width / 2, kLeft = 22, kRight = 104;
}  // namespace

ConvoyRobbedTipsShow::ConvoyRobbedTipsShow(const PlayerConvoy& target) : LiveWindow(kPanel), targetId_(target.playerId)
{
    bitmapLabel({kMiddle, 165}, text(kTitle), "torvik");
    picture({60, 126}, taskIcon(target.taskLevel));
    label({kRight, 142}, text(kName, target.name));
    label({kRight, 126}, text(kGuild, target.guildName));
    label({kRight, 110}, text(kPower, target.power));
    picture({kMiddle, 95}, "dividingLine2")->setScale(1.15f, 1);

    const bool hasHelper = target.helperId != 0;
    const ConvoyRewards loot = target.loot();
    label({kLeft, 79}, text(hasHelper ? kHasHelper : kIsAlone), {.color = hasHelper ? kRedText : kWhiteText});
    label({kRight, 79}, [] { return text(kShadowsLeft, g_ConvoyRob.shadowLeft); });
    label({kLeft, 60}, text(kGain, loot.silver, loot.fame), {.color = kGreenText});

    button({kMiddle - 76, 27}, text(kCancelCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    button({kMiddle, 27}, text(kWithShadow), [this] { callAnotherOneHandler(); }, {.waitsFor = Convoy::kRob});
    button({kMiddle + 76, 27}, text(kAlone), [this] { onlyOneHandler(); }, {.waitsFor = Convoy::kRob});

    observe(this, kConvoyAttacked, [this] { close(); });
    observe(this, kConvoyHallChanged, [this] {
        if (!g_Convoy.FindPlayerConvoy(targetId_)) return close();
        refresh();
    });
}

void ConvoyRobbedTipsShow::callAnotherOneHandler()
{
    if (g_ConvoyRob.shadowLeft > 0) return Convoy::CmdRobConvoy(targetId_, true, false);
    const NinjiaTaskRules& rules = g_NinjiaTaskTplMgr.rules();
    const std::string strength = formatText("%2d%%", (rules.goldImage + 50) / 100);
    spendGold(AlertGoldType::robConvoyAgain, {rules.callImageGold, strength, targetId_}, this);
}

void ConvoyRobbedTipsShow::onlyOneHandler()
{
    close();
    if (ConvoyMainLayer* hall = ConvoyMainLayer::live()) hall->startTaskByOne(targetId_);
}

}  // namespace zav
