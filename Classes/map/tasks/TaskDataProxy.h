#pragma once
// The hero's tasks, as the server reports them. It decides which there are and how far each has come; this is the mirror, and
// it tells every change by a notification. Pointers into it hold until the next message: keep the task's id.
#include "core/data/Records.h"

#include <map>
#include <string_view>
#include <vector>

namespace zav {

enum TaskState : uint8_t { taskOffered, taskUnderWay, taskReached, taskLocked };  // TaskVO::state
enum TaskGoal : uint8_t { goalIsCopy, goalIsNpc };                                // TaskClientConfigVO::goaltype
enum TaskCounts : uint8_t { countsNothing, countsMonsters, countsCopies };        // TaskConfigVO::tasktype

inline constexpr std::string_view kTaskAdded = "NOTE_ADD_TASK";         // an MObect: `first` is the task's id
inline constexpr std::string_view kTaskCancelled = "NOTE_CANCEL_TASK";  // the same
inline constexpr std::string_view kTaskUpdated = "NOTE_UPDATE_TASK";    // the id, an int
inline constexpr std::string_view kTaskRewarded = "NOTE_REWARD_TASK";   // the same; it has left the store, or is offered anew
inline constexpr std::string_view kTaskTaken = "NOTE_TAKE_TASK";
inline constexpr std::string_view kTasksChanged = "NOTE_UPDATE_TASKPANEL";  // after a list, an update or a reward

class TaskDataProxy {
public:
    using Tasks = std::vector<TaskVO*>;

    static void addTaskList(const std::vector<TaskVO>& tasks);  // merges, and tells nobody
    static void addTask(const TaskVO& task);
    static void updateTask(const TaskVO& task);
    static void takeTask(uint32_t id, uint64_t npcUid);
    static void rewardTask(uint32_t id);
    static void cancelTask(uint32_t id);  // the server's next update changes the record
    static void clear() { taskHash.clear(); }

    static TaskVO* getTaskVOById(uint32_t id);
    static bool isInState(uint32_t id, TaskState state);

    // These leave out a task that the tables do not know, so both its rows can be used without a check.
    static TaskVO* getKnownTask(uint32_t id);
    static Tasks getCanReceiveTask();                  // offered or locked, the most urgent first
    static Tasks getReceiveTask();                     // under way or reached, the same
    static Tasks getTasksByNpcTypeId(uint32_t npcId);  // what he offers or takes back now
    static TaskVO* getFirstTask();                     // for the task icon; null when there is none
    static Tasks getTaskByState(TaskState state);
    static Tasks getTaskByTaskTag(uint32_t category);  // 0 is the story

private:
    template <class Wanted>
    static Tasks select(Wanted isWanted);

    inline static std::map<uint32_t, TaskVO> taskHash;
};

}  // namespace zav
