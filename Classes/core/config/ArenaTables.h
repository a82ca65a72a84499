#pragma once
// What the ranks of the arena earn, and what more challenges cost. Callers reach all of it through ConfigData.
#include "core/config/Table.h"

namespace zav {

struct ArenaRange {                // of ranks, and its reward in coins or in fame
    uint16_t level;                // 1 is the best range
    uint16_t lowlevel, highlevel;  // its first rank, and the first one after it; 0 = open-ended
    uint32_t rewardcoin;
    uint32_t addcoin;  // more for each rank above the range's end
    uint32_t rewardfame;
    static ArenaRange read(const XmlRow& row);
};

struct ArenaTables {
    static bool loadArenaConfig();

    static uint32_t getArenaRewardCoin(int rank);
    static uint32_t getArenaRewardFame(int rank);
    static uint32_t getArenaRewardNextFame(int rank);  // of the next better range; 0 in the best
    static int getArenaRewardNextLevel(int rank);      // the rank that reaches it

    static uint32_t getArenaChallengeTime(int purchase);  // gold of the day's n-th purchase; 0 = there is none
    static uint32_t getArenaClearCD(int seconds);

    static inline Table<uint32_t> arenaChallengeTime;  // gold by purchase

private:
    static inline Table<ArenaRange> coins, fames;
    static inline Table<uint32_t> clearCDs;  // gold by minutes
};

}  // namespace zav
