#pragma once
// The hero's record. Change it through PlayerDataProxy, which tells the windows.
#include "core/data/Records.h"

#include <deque>
#include <map>
#include <set>

namespace zav {

// The seven-day event has a reward for him.
inline constexpr std::string_view kSevenDaysOpen = "NOTE_OPEN_SEVEN_REWARD", kSevenDaysClose = "NOTE_CLOSE_SEVEN_REWARD";
inline constexpr std::string_view kSevenDaysRewarded = "NOTE_REWARD_7_REWARD_INFO";  // the day, an int
inline constexpr std::string_view kSevenDaysRefused = " NOTE_REWARD_7_FAILED";

struct Reward7DayInfo {
    int32_t day = 0;           // of the seven-day event
    std::set<int> rewardDays;  // whose reward was taken
};

struct PlayerVO : RoleBaseVO {
    PlayerVO();

    uint32_t mapId = 0;
    uint32_t sophisticate = 0;  // experience points, spent on esoteric arts and boss inspiration
    uint32_t silver = 0;
    uint32_t gold = 0;
    uint32_t shengwan = 0;  // prestige
    uint16_t level = 0;
    uint16_t phyPower = 0;   // vigour
    uint32_t firstHand = 0;  // initiative
    uint32_t ninjaSoul = 0;
    uint32_t uniqueID = 0;
    uint32_t power = 0;             // fighting capacity
    uint32_t tailMonsterPower = 0;  // of the spirit beasts
    uint32_t rankLevel = 0;
    uint32_t cityMapId = 0;
    uint8_t vipLevel = 0;
    std::map<uint8_t, bool> openModules;  // true: its opening animation and first-use guidance are still to be played
    std::deque<uint8_t> newModules;       // open, and not yet announced; the first one first
    bool newModulesWait = false;          // until the activity page has closed
    uint16_t buyTiliNum = 0;              // vigour purchases made today
    uint32_t rechargeGold = 0;            // recharged so far; the VIP progress
    uint32_t accumulateRecharge = 0;      // for the accumulated-recharge gift
    uint8_t fightSpeed = 1;               // below 2: battles play at speed 1, else at 2
    uint32_t shadowNumber = 0;
    uint32_t achievePoint = 0;
    uint64_t familyId = 0;  // guild, 0 = none

    // --- the seven-day reward
    void setReward7Info(Reward7DayInfo info);
    bool changeReward7(int day);  // taken now; false when it was before
    const Reward7DayInfo& getRewardInfo() const { return rewardInfo_; }
    bool hasReward() const { return rewardInfo_.rewardDays.size() < 7; }
    bool isGetReward(int day) const { return rewardInfo_.rewardDays.contains(day); }
    int getCanRewardDay() const;

private:
    Reward7DayInfo rewardInfo_;
};

}  // namespace zav
