// The hero's tasks. One is listed as soon as the one before it is done, and can be taken from its level on.
#include "sandbox/server/Service.h"
#include "sandbox/server/activity/deeds.h"
#include "sandbox/server/map/tasks.h"
#include "sandbox/server/partner/Team.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

constexpr uint16_t kRefused = 15;
constexpr int kDaily = 2;  // taskcatag

// These numbers are sent to the client and saved with the role, so their order must stay as it is.
enum class State : uint8_t { offered, underWay, reached, locked };
// Compared by number with the tasktype column, so the order matters here too.
enum class Counts { nothing, monsters, copies, partners };  // tasktype

struct Task {
    State state = State::locked;
    uint32_t progress = 0;
    SAVED(state, progress)
};

struct Tasks {
    static constexpr const char* key = "tasks";
    std::map<uint32_t, Task> listed;
    std::set<uint32_t> done;
    SAVED(listed, done)
};

XmlRow allRules() { return worldTable("task_config").child(1); }
XmlRow rulesOf(uint32_t id) { return rowWith(allRules(), "taskid", id); }

void write(Request& out, const std::pair<const uint32_t, Task>& task)
{
    out.u32(task.first).u8(unsigned(task.second.state)).u32(task.second.progress);
}

// The task must be listed: the result of find is used without a check.
void tell(Visit& visit, uint32_t id) { write(visit.send(59), *visit.kept<Tasks>().listed.find(id)); }

// Gives back those that are new, or no longer locked.
std::vector<uint32_t> listNewTasks(Role& role)
{
    Tasks& tasks = role.part<Tasks>();
    std::vector<uint32_t> changed;
    for (XmlRow rules : allRules()) {
        const uint32_t id = rules["taskid"], before = rules["prevtask"];
        // A prevtask of 0 means that nothing has to come before. Otherwise a task stays unlisted
        // until the one before it is done.
        if (tasks.done.contains(id) || (before != 0 && !tasks.done.contains(before))) continue;
        // Must be asked before the next line, which creates the entry, locked, if there is none.
        const bool isNew = !tasks.listed.contains(id);
        Task& task = tasks.listed[id];
        const bool opens = task.state == State::locked && role.level >= int(rules["cond_level"]);
        if (opens) task.state = State::offered;
        // A task can be reported twice. With a cond_level of 10, a hero of level 8 first sees it
        // locked; at level 10 it turns to offered and is reported again.
        if (isNew || opens) changed.push_back(id);
    }
    return changed;
}

void tellNewTasks(Visit& visit)
{
    for (uint32_t id : listNewTasks(visit.role())) tell(visit, id);
}

bool isCounting(uint32_t id, const Task& task, Counts what)
{
    return task.state == State::underWay && int(rulesOf(id)["tasktype"]) == int(what);
}

uint32_t copyOf(uint32_t id) { return rowWith(worldTable("task_client").child(1), "taskid", id)["goalid"]; }

void setProgress(Task& task, uint32_t id, uint32_t progress)
{
    const uint32_t goal = rulesOf(id)["goal_num"];
    // Progress never goes past the goal: with a goal of 5, 3 leaves the task under way, while 7 is
    // stored as 5 and reached. A goal of 0 is reached at once, even when the task is only just
    // taken.
    task = {progress < goal ? State::underWay : State::reached, std::min(progress, goal)};
}

// `newProgress` gets the id and the progress of each task under way that counts such things.
void count(Visit& visit, Counts what, const std::function<uint32_t(uint32_t, uint32_t)>& newProgress)
{
    for (auto& [id, task] : visit.kept<Tasks>().listed) {
        if (!isCounting(id, task, what)) continue;
        const uint32_t progress = newProgress(id, task.progress);
        // Without this the client would be told of an unchanged partner task at every tick, as
        // countPartners runs that often.
        if (progress == task.progress) continue;
        setProgress(task, id, progress);
        tell(visit, id);
    }
}

void countPartners(Visit& visit)
{
    // The size of the team replaces the old progress instead of adding to it. One is taken off for
    // the hero, who is always in the team. A reached task is no longer counted, so it can't fall
    // back.
    count(visit, Counts::partners, [&](uint32_t, uint32_t) { return uint32_t(teamOf(visit.role()).partners.size() - 1); });
}

// --- requests

Task* taskIn(State state, Visit& visit, uint32_t id)
{
    auto& listed = visit.kept<Tasks>().listed;
    // Asks contains first, because the brackets would otherwise list a task that the client merely
    // named. Null means not listed or in another state.
    return listed.contains(id) && listed[id].state == state ? &listed[id] : nullptr;
}

void take(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    const uint64_t npc = in.u64();
    Task* task = taskIn(State::offered, visit, id);
    if (!task) return visit.refuse(56, kRefused);
    visit.send(56).u16(0).u32(id).u64(npc);
    setProgress(*task, id, 0);
    tell(visit, id);
}

void handIn(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    const uint64_t npc = in.u64();
    if (!taskIn(State::reached, visit, id)) return visit.refuse(57, kRefused);
    visit.send(57).u16(0).u32(id).u64(npc);
    // The task has to move from listed to done before tellNewTasks runs, since those that follow
    // it are listed only when it is found in done.
    visit.kept<Tasks>().listed.erase(id);
    visit.kept<Tasks>().done.insert(id);
    for (XmlRow reward : rulesOf(id))
        visit.give({.type = reward["rewardtype"], .value = reward["itemid"], .count = reward["count"]});
    tellNewTasks(visit);
}

void cancel(PacketReader& in, Visit& visit)
{
    const uint32_t id = in.u32();
    Task* task = taskIn(State::underWay, visit, id);
    // Only a task under way can be cancelled. One that is already reached stays, whatever its
    // cancancel says.
    if (!task || int(rulesOf(id)["cancancel"]) != 1) return visit.refuse(58, kRefused);
    visit.send(58).u16(0).u32(id);
    *task = {State::offered};
    tell(visit, id);
}

// --- the role

// He has finished the story of the first town and is on his way to the second.
void makeVeteran(Role& role, Realm&)
{
    skipToTask(role, 7);
    // Has to follow skipToTask, which empties the whole list. Task 7 can be handed in, task 8
    // stands at 2 and task 24 at 0.
    role.part<Tasks>().listed = {{7, {State::reached}}, {8, {State::underWay, 2}}, {24, {State::underWay}}};
}

void sendList(Visit& visit)
{
    // The changed ids aren't needed, as the whole list is sent next.
    listNewTasks(visit.role());
    const auto& listed = visit.kept<Tasks>().listed;
    visit.send(55).u8(listed.size()).list(listed, write);
}

void renewDailyTasks(Visit& visit)
{
    // Once forgotten here, a daily task counts as not done and is listed again from the start. One
    // that is still listed keeps its state and progress.
    std::erase_if(visit.kept<Tasks>().done, [](uint32_t id) { return int(rulesOf(id)["taskcatag"]) == kDaily; });
    tellNewTasks(visit);
}

}  // namespace

void skipToTask(Role& role, uint32_t taskId)
{
    // Starts from nothing, then follows prevtask back to the beginning. If 3 comes after 2 and 2
    // after 1, skipping to 3 marks 2 and 1 as done but not 3 itself. The list stays empty until
    // listNewTasks fills it.
    Tasks& tasks = role.part<Tasks>() = {};
    while ((taskId = rulesOf(taskId)["prevtask"]) != 0) tasks.done.insert(taskId);
}

bool hasDoneTask(Role& role, uint32_t taskId) { return role.part<Tasks>().done.contains(taskId); }

bool isWantedByTask(Visit& visit, uint32_t copyId)
{
    for (const auto& [id, task] : visit.kept<Tasks>().listed)
        if (isCounting(id, task, Counts::copies) && copyOf(id) == copyId) return true;
    return false;
}

void reachTask(Visit& visit, uint32_t taskId)
{
    // The brackets list the task if it wasn't there, so this works from any state. Progress equal
    // to the goal makes it reached.
    setProgress(visit.kept<Tasks>().listed[taskId], taskId, rulesOf(taskId)["goal_num"]);
    tell(visit, taskId);
}

void countBeatenMonster(Visit& visit, uint32_t npcId)
{
    count(visit, Counts::monsters, [npcId](uint32_t id, uint32_t progress) {
        // Each fighter in the NPC's row whose partnerid is the task's goal_param adds one, so a
        // fight against two of them takes the progress from 1 to 3.
        for (XmlRow fighter : rowWith(worldTable("npc").child(1), "id", npcId))
            progress += int(fighter["partnerid"]) == int(rulesOf(id)["goal_param"]);
        return progress;
    });
}

void countClearedCopy(Visit& visit, uint32_t copyId)
{
    // The deed counts for every cleared copy, whether or not a task wants it.
    countDeed(visit, Deed::clearedCopy);
    count(visit, Counts::copies, [copyId](uint32_t id, uint32_t progress) { return progress + (copyOf(id) == copyId); });
}

const Service& tasksService()
{
    static const Service service{
        .handlers = {{56, take}, {57, handIn}, {58, cancel}},
        .veteran = makeVeteran,
        .entering = sendList,
        .newDay = renewDailyTasks,
        .tick = countPartners,
        .grown = [](Visit& visit, uint32_t, int) { tellNewTasks(visit); },
    };
    return service;
}

}  // namespace zav::sandbox
