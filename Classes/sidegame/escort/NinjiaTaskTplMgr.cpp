#include "sidegame/escort/NinjiaTaskTplMgr.h"

#include <algorithm>

namespace zav {

NinjiaTaskTplMgr g_NinjiaTaskTplMgr;

static ConvoyRewards shareOf(ConvoyRewards whole, int tenThousandths)
{
    const auto part = [&](uint64_t amount) { return uint32_t(amount * uint64_t(std::max(tenThousandths, 0)) / 10'000); };
    return {part(whole.silver), part(whole.fame)};
}

NinjiaTaskTemplate NinjiaTaskTemplate::read(const XmlRow& row)
{
    return {.minLevel = row["minlevel"],
            .maxLevel = row["maxlevel"],
            .taskType = row["tasktype"],
            .rewards = {.silver = row["rewardnum1"], .fame = row["rewardnum2"]},
            .taskTime = row["tasktime"],
            .speedupTaskTime = row["speeduptasktime"],
            .finishTaskGold = row["finishtaskgold"]};
}

NinjiaTaskCDTimeTemplate NinjiaTaskCDTimeTemplate::read(const XmlRow& row)
{
    return {.minCDTime = row["mincdtime"], .maxCDTime = row["maxcdtime"], .clearRobCD = row["clearrobcd"]};
}

NinjiaTaskRefreshTemplate NinjiaTaskRefreshTemplate::read(const XmlRow& row)
{
    return {.taskLevel = row["tasklevel"],
            .successMin = row["successmin"],
            .successMax = row["successmax"],
            .holdMin = row["holdmin"],
            .holdMax = row["holdmax"],
            .defeatMin = row["defeatmin"],
            .defeatMax = row["defeatmax"]};
}

NinjiaTaskRules NinjiaTaskRules::read(const XmlRow& row)
{
    return {.refreshGold = row["refreshgold"],
            .refreshTop = row["refreshtop"],
            .maxLevelGold = row["maxlevelgold"],
            .speedupTaskGold = row["speeduptaskgold"],
            .callImageGold = row["callimagegold"],
            .beRobbedNum = row["berobbednum"],
            .taskNum = row["tasknum"],
            .robNum = row["robnum"],
            .helpConvoyReward = row["helpconvoyreward"],
            .goldImage = row["goldimage"]};
}

bool NinjiaTaskTplMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        tasks_.read(root.child(1));
        cooldowns_.read(root.child(2));
        refreshes_.read(root.child(3), Repeated::keepsFirst, &NinjiaTaskRefreshTemplate::taskLevel);
        robShares_.readPairs(root.child(4), Repeated::keepsFirst, "robleveldiff", "robpercent");
        vipLevels_.readPairs(root.child(5), Repeated::keepsFirst, "viptype", "viplevel");
        if (const XmlRow rules = root.child(6).child(1)) rules_ = NinjiaTaskRules::read(rules);
    });
}

const NinjiaTaskTemplate* NinjiaTaskTplMgr::GetNinjiaTaskTpl(int level, int taskType) const
{
    for (const NinjiaTaskTemplate& row : tasks_)
        if (row.minLevel <= level && level <= row.maxLevel && row.taskType == taskType) return &row;
    return nullptr;
}

const NinjiaTaskCDTimeTemplate* NinjiaTaskTplMgr::GetClearCDTpl(uint32_t seconds) const
{
    for (const NinjiaTaskCDTimeTemplate& row : cooldowns_)
        if (row.minCDTime <= seconds / 60 && seconds / 60 < row.maxCDTime) return &row;
    return nullptr;
}

NinjiaTaskTemplate NinjiaTaskTplMgr::task(int level, int taskLevel) const
{
    const NinjiaTaskTemplate* row = GetNinjiaTaskTpl(level, taskLevel + 1);
    return row ? *row : NinjiaTaskTemplate();
}

ConvoyRewards NinjiaTaskTplMgr::robberShare(int robberLevel, int ownerLevel, int taskLevel) const
{
    return shareOf(task(ownerLevel, taskLevel).rewards, robShares_.value(robberLevel - ownerLevel));
}

ConvoyRewards NinjiaTaskTplMgr::helperShare(int ownerLevel, int taskLevel) const
{
    return shareOf(task(ownerLevel, taskLevel).rewards, rules_.helpConvoyReward);
}

}  // namespace zav
