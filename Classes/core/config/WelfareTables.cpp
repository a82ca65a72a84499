#include "core/config/WelfareTables.h"

#include <algorithm>

namespace zav {

ConfigUsedGold ConfigUsedGold::read(const XmlRow& row)
{
    return {.lowtime = row["lowtime"], .hightime = row["hightime"], .usegold = row["usegold"]};
}

ConfigVip ConfigVip::read(const XmlRow& row)
{
    return {.viplevel = row["viplevel"], .usetime = row["usetime"], .batch = row["batch"]};
}

ConfigDailyTask ConfigDailyTask::read(const XmlRow& row)
{
    ConfigDailyTask task{.id = row["id"],
                         .des = row["des"],
                         .liveness = row["liveness"],
                         .maxnum = row["maxnum"],
                         .classes = row["classes"],
                         .level = row["level"],
                         .needliveness = row["needliveness"],
                         .needviplevel = row["needviplevel"]};
    for (XmlRow reward : row) task.rewards.push_back(DropItem::read(reward));
    return task;
}

bool WelfareTables::loadWelfareConfig()
{
    return readTable("Config/welfare.dat", [](XmlRow root) {
        XmlRow touch = root.child(2);
        welfareCoins.readPairs(root.child(1), Repeated::keepsFirst, "level", "coin");
        touchCoins.readPairs(touch.child(1), Repeated::keepsFirst, "level", "coin");
        configTouchUseGold.read(touch.child(2));
        configTouchVip.read(touch.child(3));
        floorCoins.readPairs(touch.child(4), Repeated::keepsFirst, "floorcoin", "level");
    });
}

bool WelfareTables::loadDailyTaskConfig()
{
    return readTable("Config/daily.dat", [](XmlRow root) {
        dailyTasks.read(root.child(1), Repeated::keepsFirst, &ConfigDailyTask::id);
        dailyBoxes.read(root.child(2), Repeated::keepsFirst, &ConfigDailyTask::id);
    });
}

uint32_t WelfareTables::getWelfareCoin(int level) { return welfareCoins.value(level, "ConfigData::getWelfareCoin 解析异常"); }

uint32_t WelfareTables::getCoin(int level) { return touchCoins.value(level, "ConfigData::getCoin 解析异常"); }

const ConfigVip* WelfareTables::getTouchViConfigInfo(uint8_t vip)
{
    auto at = std::ranges::find(configTouchVip, vip, &ConfigVip::viplevel);
    return at == configTouchVip.end() ? nullptr : &*at;
}

std::vector<int64_t> WelfareTables::getFloorCoin(int level)
{
    std::vector<int64_t> reached;
    if (floorCoins.empty() || floorCoins.begin()->second > level) return reached;
    for (auto& [coin, needed] : floorCoins)
        if (needed <= level) reached.push_back(coin);
    return reached;
}

const ConfigDailyTask* WelfareTables::getDailyTaskTypeConfig(uint8_t id)
{
    return dailyTasks.find(id, "ConfigData::getDailyTaskTypeConfig 解析异常");
}

const ConfigDailyTask* WelfareTables::getDailyTaskBoxConfig(uint8_t id)
{
    return dailyBoxes.find(id, "ConfigData::getDailyTaskBoxConfig 解析异常");
}

}  // namespace zav
