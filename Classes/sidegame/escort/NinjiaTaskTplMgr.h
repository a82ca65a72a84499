#pragma once
// "Config/ninjiatask.dat": what escorts pay and what their shortcuts cost. It is only shown; the server decides. Task levels
// run from 0 (D) to 4 (S); the table's task types are one higher.
#include "core/config/Table.h"

namespace zav {

struct ConvoyRewards {
    uint32_t silver = 0, fame = 0;
};

struct NinjiaTaskTemplate {
    uint8_t minLevel = 0, maxLevel = 0, taskType = 0;
    ConvoyRewards rewards = {};
    uint32_t taskTime = 0, speedupTaskTime = 0;  // minutes
    uint32_t finishTaskGold = 0;
    static NinjiaTaskTemplate read(const XmlRow& row);
};

struct NinjiaTaskCDTimeTemplate {
    uint32_t minCDTime, maxCDTime;  // minutes
    uint32_t clearRobCD;            // gold
    static NinjiaTaskCDTimeTemplate read(const XmlRow& row);
};

struct NinjiaTaskRefreshTemplate {  // what a redraw leads to, by a roll: the next level, the same, the one before
    int taskLevel, successMin, successMax, holdMin, holdMax, defeatMin, defeatMax;
    static NinjiaTaskRefreshTemplate read(const XmlRow& row);
};

struct NinjiaTaskRules {
    uint32_t refreshGold = 0, refreshTop = 0, maxLevelGold = 0, speedupTaskGold = 0, callImageGold = 0;  // prices
    int beRobbedNum = 0;                      // times that one escort can be robbed
    uint8_t taskNum = 0, robNum = 0;          // escorts and robberies a day
    int helpConvoyReward = 0, goldImage = 0;  // a helper's share and a paid shadow's strength, in 1/10000
    static NinjiaTaskRules read(const XmlRow& row);
};

enum class ConvoyShortcut { bestTask = 1, finishNow };  // for VIPs

class NinjiaTaskTplMgr {
public:
    bool LoadConfig(const std::string& file);

    const NinjiaTaskTemplate* GetNinjiaTaskTpl(int level, int taskType) const;
    const NinjiaTaskCDTimeTemplate* GetClearCDTpl(uint32_t seconds) const;
    const NinjiaTaskRefreshTemplate* GetTaskRefreshTpl(uint8_t taskLevel) const { return refreshes_.find(taskLevel); }
    const NinjiaTaskRules& rules() const { return rules_; }

    // What has no row is 0.
    NinjiaTaskTemplate task(int level, int taskLevel) const;
    ConvoyRewards robberShare(int robberLevel, int ownerLevel, int taskLevel) const;
    ConvoyRewards helperShare(int ownerLevel, int taskLevel) const;
    int vipLevelFor(ConvoyShortcut shortcut) const { return vipLevels_.value(int(shortcut)); }

private:
    OrderedRows<NinjiaTaskTemplate> tasks_;
    OrderedRows<NinjiaTaskCDTimeTemplate> cooldowns_;
    Table<NinjiaTaskRefreshTemplate, int> refreshes_;
    Table<int, int> robShares_;  // in 1/10000, by the robber's level less the owner's
    Table<int, int> vipLevels_;
    NinjiaTaskRules rules_;
};

extern NinjiaTaskTplMgr g_NinjiaTaskTplMgr;

}  // namespace zav
