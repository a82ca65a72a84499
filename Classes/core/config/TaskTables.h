#pragma once
// Tasks: their rules, and what players read about them. Callers reach all of it through MapModelLocator.
#include "core/config/Table.h"

namespace zav {

struct TaskRewardVO {
    uint32_t rewardtype, itemid, count;
    static TaskRewardVO read(const XmlRow& row);
};

struct TaskConfigVO {
    uint32_t taskid, taskcatag, tasktype;
    uint32_t prevtask;  // must be done first
    uint32_t cancancel;
    uint32_t cond_level;            // hero's level
    uint32_t goal_param, goal_num;  // what counts, and how many of it
    std::vector<TaskRewardVO> rewards;
    static TaskConfigVO read(const XmlRow& row);
};

struct TaskClientConfigVO {
    uint32_t taskid;
    std::string taskname, taskgoal, describe;
    std::string processdialog, processplayoption;    // what the NPC says and the hero answers while it is under way
    std::string finisheddialog, finishedplayoption;  // and when it is done
    uint32_t acceptnpcid, delivernpcid;
    uint32_t goaltype, goalid;
    static TaskClientConfigVO read(const XmlRow& row);
};

struct TaskTables {
    static bool loadTaskConfig();
    static bool loadTaskClient();

    static const TaskConfigVO* getTaskConfigById(uint32_t id) { return rules.find(id, "未找到任务配置数据项%d"); }
    static const TaskClientConfigVO* getTaskClientConfigById(uint32_t id)
    {
        return texts.find(id, "未找到任务客户端配置数据项%d");
    }

private:
    static inline Table<TaskConfigVO> rules;
    static inline Table<TaskClientConfigVO> texts;
};

}  // namespace zav
