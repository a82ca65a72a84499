#pragma once
// What daily tasks and achievements count. A service says what the hero has just done:
//
//     countDeed(visit, Deed::arenaFight);
#include <cstdint>

namespace zav::sandbox {

class Visit;

// The `requirement1_type` of Config/achievement.xml. Up to markHunt also the ids of the tasks of Config/daily.xml.
enum class Deed {
    clearedCopy = 1,
    salary,
    goldTouch,
    flowersSent,
    arenaReward,
    vigourPurchase,
    sealRefresh,
    sealing,
    planting,
    arenaFight,
    quizAnswer,
    markHunt,
    strengthening,
    bossAttack,
    escort,
    prayer,
};

void countDeed(Visit& visit, Deed deed, uint32_t times = 1);

// --- between the services of the activities
void countForDailyTask(Visit& visit, Deed deed, uint32_t times);

}  // namespace zav::sandbox
