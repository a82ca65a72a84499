#include "map/tasks/TaskInfoNode.h"

#include "Components/texts/UnderlineLabel.h"
#include "Net/messages/CopyMessages.h"
#include "core/config/MapModelLocator.h"
#include "core/text/commonTexts.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/tasks/taskRewards.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kLocked = 3001, kTakeFrom = 3002, kGoal = 3003, kHandInAt = 3004, kDescription = 3005, kProgress = 3007,
              kRewards = 3008, kGiveUp = 8020;

std::string nameOfNpc(uint32_t id)
{
    const ConfigNpcVO* npc = MapModelLocator::GetNpcCfgByID(id);
    return npc ? npc->name : "";
}

std::string whatIsNext(const TaskVO& task)
{
    const TaskClientConfigVO& words = *task.getTaskClientVO();
    if (task.state == taskUnderWay) return text(kGoal, words.taskgoal);
    return task.state == taskOffered ? text(kTakeFrom, nameOfNpc(words.acceptnpcid))
                                     : text(kHandInAt, nameOfNpc(words.delivernpcid));
}
}  // namespace

TaskInfoNode::TaskInfoNode(const TaskVO& task, std::function<void()> onFind)
{
    heading({18, 206}, kDescription);
    label({18, 202}, task.getTaskClientVO()->describe, {.anchor = {0, 1}, .wrapsAt = 233, .highest = 41});
    if (task.state == taskLocked)
        label({18, 137}, text(kLocked), {.color = kRedText});
    else
        showGoal(task, std::move(onFind));

    heading({18, 98}, kRewards);
    showTaskRewards(*this, task, {18, 68}, 6);
    if (task.state == taskUnderWay && task.getTaskConfigVO()->cancancel == 1)
        button({132, 24}, text(kGiveUp), [id = task.taskId] { PCancelTask::send(id); }, {.waitsFor = PCancelTask::code});
}

void TaskInfoNode::heading(Point corner, int caption)
{
    const Rect plate(corner, {35, 16});
    box(plate, "PropertyBk");
    label(plate.center(), text(caption), {.color = kOrangeText, .anchor = kCentred});
}

void TaskInfoNode::showGoal(const TaskVO& task, std::function<void()> onFind)
{
    box({37, 120, 215, 40}, "taskPanelGoalBg");
    pictureButton({37, 140}, "taskfindIcon", "taskfindIcon_touched", std::move(onFind));
    bitmapLabel({37, 130}, text(kGoCaption), "torvik");

    const TaskConfigVO& rules = *task.getTaskConfigVO();
    const bool counts = rules.tasktype != countsNothing;
    put({65, 140}, make<UnderlineLabel>(whatIsNext(task), 10.f, getLabelColorByType(kGreenText)))
        ->setAnchor({0, counts ? 0 : 0.5f});
    if (counts) label({65, 138}, text(kProgress, task.progress, rules.goal_num), {.anchor = {0, 1}});
}

}  // namespace zav
