#include "map/tasks/DialogLabelItemRenderer.h"

#include "Components/texts/ColorLabel.h"
#include "Net/PacketIo.h"
#include "activity/activity.h"
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"
#include "engine/base/Notifications.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/guidedTasks.h"
#include "map/tasks/CopyTaskMenu.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/tasks/festivals.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kScore = 30005, kAllStagesReached = 30006, kBeforeStage = 30007, kAfterStage = 30008, kSpent = 30009;
constexpr Size kSize{220, 22};
constexpr Point kText{8, kSize.height / 2};
constexpr int kAboutTaking = 2, kAboutHandingIn = 4;  // of the guide's texts

void guideThrough(const TaskVO& task, Node& entry)
{
    const uint32_t id = task.taskId;
    if (id == kFirstTask || id == kFirstCopyTask || (id == kSecondRecruitTask && task.state == taskOffered))
        GameGuideController::showMaskBgLayer(entry);
    if (id == kFirstTask && task.state == taskOffered && task.dialogueStep == 0)
        GameGuideController::showHalfRoleView(getGuideDes(kAboutTaking), true);
    if (id == kFirstCopyTask && task.state == taskReached && task.dialogueStep == 1)
        GameGuideController::showHalfRoleView(getGuideDes(kAboutHandingIn), true);
}

bool isLedToRecruit()
{
    return CopyTaskMenu::isLeadingThrough(kFirstRecruitTask) || CopyTaskMenu::isLeadingThrough(kSecondRecruitTask);
}

Ref<Node> plate(const char* frame) { return make<NineSlice>(getUISpriteFrame(frame), kSize); }
}  // namespace

DialogLabelItemRenderer::DialogLabelItemRenderer(std::function<void()> onTap)
    : MenuItem(plate("taskItembg"), plate("taskItembg_touched"), nullptr,
               [onTap = std::move(onTap)] {
                   GameGuideController::removeMaskBgLayer();
                   onTap();
               }),
      words_(*add(make<Form>(kSize)))
{
    setAnchor({0, 0});
}

void DialogLabelItemRenderer::setTaskData(const TaskVO& task)
{
    guideThrough(task, *this);
    const TaskClientConfigVO& words = *task.getTaskClientVO();
    if (task.dialogueStep == 0) {
        const std::string tag = TaskController::getTaskTag(task.getTaskConfigVO()->taskcatag);
        words_.label(kText, formatText("%s %s (%s)", tag, words.taskname, TaskController::getTaskStateStr(task.state)),
                     {.color = kYellowText});
        return;
    }
    Sprite* icon = words_.picture(kText, "dialogIcon");
    icon->setAnchor({0, 0.5f});
    words_.label({icon->bounds().right() + 5, kText.y},
                 task.state == taskReached ? words.finishedplayoption : words.processplayoption);
}

void DialogLabelItemRenderer::setFuncData(const NPCFuncVO& function)
{
    if (function.functionid == npcRecruits && isLedToRecruit()) GameGuideController::showMaskBgLayer(*this);
    if (function.functionid == npcTellsScore)
        showWhenTold(kAskScore, kScoreTold, [this](int score) { showScore(score, nextNationalDayStage(uint32_t(score))); });
    else if (function.functionid == npcTellsSpending)
        showWhenTold(kAskSpending, kSpendingTold, [this](int gold) { words_.label(kText, text(kSpent, gold)); });
    else
        words_.label(kText, function.describe);
}

void DialogLabelItemRenderer::showWhenTold(uint16_t question, std::string_view answer, std::function<void(int)> show)
{
    observe<int>(this, answer, [this, show = std::move(show)](auto result) {
        stopObserving(this);
        show(result);
    });
    request(question).send();
}

void DialogLabelItemRenderer::showScore(int score, std::optional<uint32_t> nextStage)
{
    const Color number = getLabelColorByType(kGreenText);
    std::vector<ColorLabel::Segment> line = {
        {text(kScore), kWhite}, {toString(score), number}, {text(nextStage ? kBeforeStage : kAllStagesReached), kWhite}};
    if (nextStage) line.insert(line.end(), {{toString64(*nextStage), number}, {text(kAfterStage), kWhite}});
    words_.put(kText, make<ColorLabel>(line))->setAnchor({0, 0.5f});
}

}  // namespace zav
