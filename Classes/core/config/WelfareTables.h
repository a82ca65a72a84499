#pragma once
// Daily welfare, the gold touch, and the daily tasks with their reward boxes. Callers reach all of it through ConfigData.
#include "core/config/Table.h"

namespace zav {

struct ConfigUsedGold {
    uint32_t lowtime, hightime;  // the first touch of the day at this price, and the first one past it
    uint32_t usegold;
    static ConfigUsedGold read(const XmlRow& row);
};

struct ConfigVip {
    uint32_t viplevel;
    uint32_t usetime;  // touches a day
    uint32_t batch;    // 1 = several at once
    static ConfigVip read(const XmlRow& row);
};

struct DropItem {
    uint8_t rewardtype;  // a RewardType
    uint32_t itemid;
    uint16_t count;
    static DropItem read(const XmlRow& row)
    {
        return {.rewardtype = row["rewardtype"], .itemid = row["itemid"], .count = row["count"]};
    }
};

struct ConfigDailyTask {  // a kind of task (the first four) or a reward box (the others)
    uint8_t id;
    std::string des;
    uint8_t liveness;  // points that one task gives
    uint8_t maxnum;    // times a day
    uint8_t classes, level;
    uint16_t needliveness;
    uint8_t needviplevel;
    std::vector<DropItem> rewards;
    static ConfigDailyTask read(const XmlRow& row);
};

struct WelfareTables {
    static bool loadWelfareConfig();
    static bool loadDailyTaskConfig();

    static uint32_t getWelfareCoin(int level);
    static uint32_t getCoin(int level);  // of one gold touch
    static const ConfigVip* getTouchViConfigInfo(uint8_t vip);
    static std::vector<int64_t> getFloorCoin(int level);  // those that the level has reached
    static const ConfigDailyTask* getDailyTaskTypeConfig(uint8_t id);
    static const ConfigDailyTask* getDailyTaskBoxConfig(uint8_t id);

    static inline OrderedRows<ConfigUsedGold> configTouchUseGold;
    static inline OrderedRows<ConfigVip> configTouchVip;

private:
    static inline Table<uint32_t> welfareCoins, touchCoins;  // by level
    static inline Table<int, int64_t> floorCoins;            // level by floor coin
    static inline Table<ConfigDailyTask> dailyTasks, dailyBoxes;
};

}  // namespace zav
