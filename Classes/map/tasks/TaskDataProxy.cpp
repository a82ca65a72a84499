#include "map/tasks/TaskDataProxy.h"

#include "core/config/TaskTables.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"

#include <algorithm>
#include <tuple>

namespace zav {

using namespace engine;

namespace {

bool isKnown(const TaskVO& task) { return task.getTaskConfigVO() && task.getTaskClientVO(); }
bool isStory(const TaskVO& task) { return task.getTaskConfigVO()->taskcatag == 0; }

// The server may count on beyond the goal.
TaskVO withinGoal(TaskVO task)
{
    if (const TaskConfigVO* rules = task.getTaskConfigVO()) task.progress = std::min(task.progress, rules->goal_num);
    return task;
}

auto highestLevelFirst(const TaskVO* task) { return std::pair(-int64_t(task->getTaskConfigVO()->cond_level), task->taskId); }

TaskDataProxy::Tasks mostUrgentFirst(TaskDataProxy::Tasks tasks)
{
    std::ranges::sort(tasks, {}, [](const TaskVO* task) {
        return std::tuple(task->state != taskReached, !isStory(*task), highestLevelFirst(task));
    });
    return tasks;
}

}  // namespace

// --- what the server says

void TaskDataProxy::addTaskList(const std::vector<TaskVO>& tasks)
{
    for (const TaskVO& task : tasks) taskHash[task.taskId] = withinGoal(task);
}

void TaskDataProxy::addTask(const TaskVO& task)
{
    taskHash[task.taskId] = withinGoal(task);
    post(kTaskAdded, MObect{.first = task.taskId});
}

void TaskDataProxy::updateTask(const TaskVO& task)
{
    if (TaskVO* known = getTaskVOById(task.taskId)) {
        known->state = task.state;
        known->progress = withinGoal(task).progress;
    } else {
        addTask(task);
    }
    post(kTaskUpdated, int(task.taskId));
}

void TaskDataProxy::takeTask(uint32_t id, uint64_t npcUid)
{
    TaskVO* task = getTaskVOById(id);
    if (!task) return log("接任务！找不到任务ID%d", id);
    task->npcUid = std::to_string(npcUid);
    if (task->state == taskOffered) task->state = taskUnderWay;  // an update that came first knows better
    post(kTaskTaken);
}

void TaskDataProxy::rewardTask(uint32_t id)
{
    if (!getTaskVOById(id)) return log("还任务！找不到任务ID%d", id);
    if (isInState(id, taskReached)) taskHash.erase(id);  // else an update has offered it anew
    post(kTaskRewarded, int(id));
}

void TaskDataProxy::cancelTask(uint32_t id)
{
    if (!getTaskVOById(id)) return log("取消任务！找不到任务ID%d", id);
    post(kTaskCancelled, MObect{.first = id});
}

// --- questions

TaskVO* TaskDataProxy::getTaskVOById(uint32_t id)
{
    const auto found = taskHash.find(id);
    return found == taskHash.end() ? nullptr : &found->second;
}

bool TaskDataProxy::isInState(uint32_t id, TaskState state)
{
    const TaskVO* task = getTaskVOById(id);
    return task && task->state == state;
}

TaskVO* TaskDataProxy::getKnownTask(uint32_t id)
{
    TaskVO* task = getTaskVOById(id);
    return task && isKnown(*task) ? task : nullptr;
}

template <class Wanted>
TaskDataProxy::Tasks TaskDataProxy::select(Wanted isWanted)
{
    Tasks found;
    for (auto& [id, task] : taskHash)
        if (isKnown(task) && isWanted(task)) found.push_back(&task);
    return found;
}

TaskDataProxy::Tasks TaskDataProxy::getCanReceiveTask()
{
    return mostUrgentFirst(select([](const TaskVO& task) { return task.state == taskOffered || task.state == taskLocked; }));
}

TaskDataProxy::Tasks TaskDataProxy::getReceiveTask()
{
    return mostUrgentFirst(select([](const TaskVO& task) { return task.state == taskUnderWay || task.state == taskReached; }));
}

TaskDataProxy::Tasks TaskDataProxy::getTasksByNpcTypeId(uint32_t npcId)
{
    return select([npcId](const TaskVO& task) {
        const TaskClientConfigVO& row = *task.getTaskClientVO();
        return (task.state == taskOffered && row.acceptnpcid == npcId) ||
               (task.state == taskReached && row.delivernpcid == npcId);
    });
}

// The first that is reached or belongs to the story; else one that is offered, else one under way.
TaskVO* TaskDataProxy::getFirstTask()
{
    const Tasks open = select([](const TaskVO& task) { return task.state < taskLocked; });
    for (TaskVO* task : open)
        if (task->state == taskReached || isStory(*task)) return task;
    if (open.empty()) return nullptr;
    return std::ranges::min(open, {}, [](const TaskVO* task) { return std::pair(task->state, highestLevelFirst(task)); });
}

TaskDataProxy::Tasks TaskDataProxy::getTaskByState(TaskState state)
{
    return select([state](const TaskVO& task) { return task.state == state; });
}

TaskDataProxy::Tasks TaskDataProxy::getTaskByTaskTag(uint32_t category)
{
    return select([category](const TaskVO& task) { return task.getTaskConfigVO()->taskcatag == category; });
}

}  // namespace zav
