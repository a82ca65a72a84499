#include "sidegame/escort/ConvoyTaskPanel.h"

#include "Components/questions/spendGold.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "sidegame/escort/ChooseConvoyTask.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/convoyLooks.h"
#include "sidegame/escorthelp/helpConvoy.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kRewards = 3008, kTasksLeft = 4032, kHelpAsked = 4058, kHelpedBy = 4059, kUnderWay = 4060, kSilver = 4061,
              kFame = 4062, kWaiting = 4063, kStartNow = 4064, kTimeLeft = 4065, kSpeedUp = 4066, kChooseTask = 4067;

constexpr Size kPanel{244, 114};
constexpr float kMiddle = kPanel.width / 2, kBarY = 101, kRewardsY = 75, kLineY = 52, kButtonsY = 20;

int heroLevel() { return hero().level; }
NinjiaTaskTemplate ownTask() { return g_NinjiaTaskTplMgr.task(heroLevel(), g_Convoy.curTaskLevel); }

void finishImmediately_Callback()
{
    spendGoldAsVip(AlertGoldType::finishConvoy, ConvoyShortcut::finishNow, ownTask().finishTaskGold);
}

void finishQuicken_Callback() { spendGold(AlertGoldType::speedUpConvoy, {g_Convoy.speedupPrice(), ownTask().speedupTaskTime}); }

void showTask(Form& page, int taskLevel, ConvoyRewards rewards)
{
    page.picture({30, 62}, taskIcon(taskLevel));
    page.label({60, kRewardsY}, text(kRewards));
    page.label(rightOf(page.picture({96, kRewardsY}, "copper")), text(kSilver, rewards.silver));
    page.label(rightOf(page.picture({180, kRewardsY}, "fame")), text(kFame, rewards.fame));
}

void showWaiting(Form& page, int taskLevel)
{
    page.label({8, kBarY}, text(kHelpAsked), {.color = kRedText});
    showTask(page, taskLevel, g_NinjiaTaskTplMgr.task(heroLevel(), taskLevel).rewards);
    page.label({60, kLineY}, text(kWaiting), {.fontSize = 12});
    page.button({kMiddle, kButtonsY}, text(kStartNow), [] { Convoy::CmdStartConvoy(); }, {.waitsFor = Convoy::kStart});
}

void showEscort(Form& page)
{
    if (!g_Convoy.helperName.empty()) page.label({8, kBarY}, text(kHelpedBy, g_Convoy.helperName), {.color = kGreenText});
    page.label({kMiddle, kBarY}, text(kUnderWay), {.color = kRedText, .anchor = kCentred});
    showTask(page, g_Convoy.curTaskLevel, g_Convoy.rewards);
    page.button({kMiddle - 56, kButtonsY}, Language::layoutText("立即完成"), finishImmediately_Callback,
                {.waitsFor = Convoy::kFinish});
    page.button({kMiddle + 56, kButtonsY}, text(kSpeedUp), finishQuicken_Callback, {.waitsFor = Convoy::kSpeedup});
}

}  // namespace

ConvoyTaskPanel::ConvoyTaskPanel() : Form(kPanel)
{
    box({{}, kPanel}, "bgPanel_A");
    box({3, kPanel.height - 24, kPanel.width - 6, 22}, "npcDialogItemBg");
    label({kPanel.width - 8, kBarY}, [] { return text(kTasksLeft) + text(kTimesAmount, g_Convoy.tasksLeft); },
          {.anchor = kByRightEnd});
    page_ = put({0, 0}, make<Node>());
    keepFresh([this] { refreshTaskStatue(); });

    const auto secondsLeft = [] { return g_Convoy.isEscorting() ? g_Convoy.taskRemainTime.left() : 0; };
    const auto words = [](unsigned seconds) { return text(kTimeLeft) + Util::getCountdownTimeStr(seconds, true); };
    showIf(countdown({60, kLineY}, secondsLeft, {.fontSize = 12}, words), [] { return g_Convoy.isEscorting(); });

    refreshOn(kOwnConvoyChanged);
    observe(this, kConvoyHelpRequested, [this](const Note& note) {
        if (const int* taskLevel = note.get<int>()) askedHelpFor_ = *taskLevel;
        refresh();
    });
}

void ConvoyTaskPanel::refreshTaskStatue()
{
    page_->removeAll();
    page_->rest();  // when a helper starts the escort, a button that costs gold comes beside "start now"
    Form& page = *page_->add(make<Form>(kPanel));
    if (g_Convoy.isEscorting()) {
        askedHelpFor_.reset();
        showEscort(page);
    } else if (askedHelpFor_ || g_Convoy.taskState == ConvoyState::helpRequested) {
        showWaiting(page, askedHelpFor_.value_or(g_Convoy.curTaskLevel));
    } else {
        page.button({kMiddle, 45}, text(kChooseTask), [] { PopUpManager::addPopUp(make<ChooseConvoyTask>()); },
                    {.enabledIf = [] { return g_Convoy.tasksLeft > 0; }, .waitsFor = Convoy::kStart});
    }
}

}  // namespace zav
