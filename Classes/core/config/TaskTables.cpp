#include "core/config/TaskTables.h"

namespace zav {

TaskRewardVO TaskRewardVO::read(const XmlRow& row)
{
    return {.rewardtype = row["rewardtype"], .itemid = row["itemid"], .count = row["count"]};
}

TaskConfigVO TaskConfigVO::read(const XmlRow& row)
{
    TaskConfigVO task{.taskid = row["taskid"],
                      .taskcatag = row["taskcatag"],
                      .tasktype = row["tasktype"],
                      .prevtask = row["prevtask"],
                      .cancancel = row["cancancel"],
                      .cond_level = row["cond_level"],
                      .goal_param = row["goal_param"],
                      .goal_num = row["goal_num"]};
    for (XmlRow reward : row) task.rewards.push_back(TaskRewardVO::read(reward));
    return task;
}

TaskClientConfigVO TaskClientConfigVO::read(const XmlRow& row)
{
    return {.taskid = row["taskid"],
            .taskname = row["taskname"],
            .taskgoal = row["taskgoal"],
            .describe = row["describe"],
            .processdialog = row["processdialog"],
            .processplayoption = row["processplayoption"],
            .finisheddialog = row["finisheddialog"],
            .finishedplayoption = row["finishedplayoption"],
            .acceptnpcid = row["acceptnpcid"],
            .delivernpcid = row["delivernpcid"],
            .goaltype = row["goaltype"],
            .goalid = row["goalid"]};
}

bool TaskTables::loadTaskConfig()
{
    auto store = [](XmlRow root) { rules.read(root.child(1), Repeated::keepsLast, &TaskConfigVO::taskid); };
    return readTable("Config/task_config.dat", store, "read CONFIG_TASK_CONFIG completed...!");
}

bool TaskTables::loadTaskClient()
{
    auto store = [](XmlRow root) { texts.read(root.child(1), Repeated::keepsLast, &TaskClientConfigVO::taskid); };
    return readTable("Config/task_client.dat", store, "read CONFIG_TASK_CLIENT completed...!");
}

}  // namespace zav
