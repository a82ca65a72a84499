#pragma once
// Where a button of the main screen, a bulletin or a tile of the helper hub leads when that lies on a higher floor or beside
// it. The feature behind a door offers it in its list (core/Feature.h); what lies below is simply called.
#include <cstdint>

namespace zav {

enum class Door {
    // guild
    guild,
    guildPrayer,
    strongholdWar,
    // activities
    helperHub,
    activityPage,
    achievements,
    recharge,
    firstRecharge,
    rechargeRewards,
    levelUpAwards,
    sevenDays,
    // side modes
    forbiddenArt,
    escort,
    escortHelp,
    sealDemon,
    gemRoad,
    gemShop,  // through openGemShop() of holyweapon.h, which fetches the gems first
    ninjaRoad,
    trainingGround,
    beastCards,
    count,
};

// The parameter is that of the hub's row.
void openDoor(Door door, uint32_t parameter = 0);

}  // namespace zav
