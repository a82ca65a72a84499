#include "sidegame/escort/ChooseConvoyTask.h"

#include "Components/questions/spendGold.h"
#include "Net/messages/awaitedReplies.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/convoyLooks.h"
#include "sidegame/escorthelp/helpConvoy.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 8162, kTakes = 8164, kMinutes = 8165, kLevelTitle = 8170, kRewardsTitle = 8171, kTimeTitle = 8172,
              kTakeBest = 8173, kRedraw = 8174, kStart = 8175, kAskForHelp = 8176;

constexpr Size kPanel{479, 319};
constexpr float kMiddle = kPanel.width / 2;

float columnX(int taskLevel) { return kMiddle + 84 * float(taskLevel - 2); }
int selectedLevel() { return g_Convoy.curTaskLevel < kTaskLevels ? g_Convoy.curTaskLevel : 0; }
bool canBeBetter() { return selectedLevel() != kBestTaskLevel; }

NinjiaTaskTemplate shownTask(int taskLevel)
{
    const NinjiaTaskTemplate task = g_NinjiaTaskTplMgr.task(hero().level, taskLevel);
    return task.rewards.silver == 0 ? NinjiaTaskTemplate() : task;
}

void refreshBtn_Handler() { spendGold(AlertGoldType::refreshConvoys, {g_Convoy.refreshPrice()}); }

void S_taskBtn_Handler()
{
    if (isAwaited(Convoy::kRefresh)) return;  // it may bring the best task by itself
    spendGoldAsVip(AlertGoldType::takeBestConvoy, ConvoyShortcut::bestTask, g_NinjiaTaskTplMgr.rules().maxLevelGold);
}

}  // namespace

ChooseConvoyTask::ChooseConvoyTask() : LiveWindow(kPanel, text(kTitle))
{
    box({18.5f, 38, 442, 231}, "bgPanel_B2");
    auto* focus = box({0, 0, 79, 115}, "Focus");
    keepFresh([focus] { focus->setPosition(columnX(selectedLevel()), 205); });
    for (int taskLevel = 0; taskLevel < kTaskLevels; ++taskLevel) addColumn(taskLevel);
    picture({kMiddle, 112}, "dividingLine2")->setScale(2.1f, 1);
    addDetails();
    addButtons();
    refreshOn(kOwnConvoyChanged);
}

void ChooseConvoyTask::addColumn(int taskLevel)
{
    const NinjiaTaskTemplate task = shownTask(taskLevel);
    picture({columnX(taskLevel), 232}, taskIcon(taskLevel));
    float y = 211;
    for (const std::string& line : {text(kRewardsCaption), text(kSilverAmount, task.rewards.silver),
                                    text(kFameAmount, task.rewards.fame), text(kTakes, task.taskTime)}) {
        auto* shown = label({columnX(taskLevel), y -= 12}, line, {.fontSize = 8, .anchor = kCentred});
        keepFresh([=] { shown->setColor(getLabelColorByType(selectedLevel() == taskLevel ? kGreenText : kCreamText)); });
    }
}

void ChooseConvoyTask::addDetails()
{
    constexpr float x = 170;
    auto* icon = picture({125, 75}, taskIcon(0));
    keepFresh([icon] { icon->setFrame(getUISpriteFrame(taskIcon(selectedLevel()))); });
    label(rightOf(label({x, 94}, text(kLevelTitle))), [] { return taskName(selectedLevel()); });
    label(rightOf(label({x, 75}, text(kTimeTitle))), [] { return text(kMinutes, shownTask(selectedLevel()).taskTime); });
    const Point silver = rightOf(label({x, 56}, text(kRewardsTitle)), 10);
    label(rightOf(picture(silver, "copper")), [] { return text(kSilverAmount, shownTask(selectedLevel()).rewards.silver); },
          {.color = kGreenText});
    label(rightOf(picture(silver + Point{90, 0}, "fame")),
          [] { return text(kFameAmount, shownTask(selectedLevel()).rewards.fame); }, {.color = kGreenText});
}

void ChooseConvoyTask::addButtons()
{
    button({kMiddle - 50, 131}, text(kTakeBest), S_taskBtn_Handler, {.enabledIf = canBeBetter, .waitsFor = Convoy::kBestTask})
        ->setScale(0.85f);
    button({kMiddle + 50, 131}, text(kRedraw), refreshBtn_Handler, {.enabledIf = canBeBetter, .waitsFor = Convoy::kRefresh})
        ->setScale(0.85f);

    const auto helperTaskBtn_Handler = [this] {
        if (isAwaited(Convoy::kBestTask)) return;  // he means the one that he has just paid for
        helpConvoy::CmdHelpConvoyRequest(uint8_t(selectedLevel()));
        close();
    };
    const auto beginTaskBtn_Handler = [this] {
        Convoy::CmdStartConvoy();
        close();
    };
    button({kMiddle - 120, 21}, text(kCancelCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    // Both rest during a redraw: he sees first which task it is.
    button({kMiddle, 21}, text(kAskForHelp), helperTaskBtn_Handler,
           {.enabledIf = [] { return hero().familyId != 0; }, .waitsFor = Convoy::kRefresh});
    button({kMiddle + 120, 21}, text(kStart), beginTaskBtn_Handler, {.waitsFor = Convoy::kRefresh});
}

}  // namespace zav
