#pragma once
// The tabs of the helper hub and the tiles on them, as the server and "Config/helper.dat" number them.
#include <cstdint>

namespace zav {

enum class eHelpTabType : uint8_t { none, world, guild, promotion, dailyTasks };

enum class eWorldActivityType : uint8_t {
    none,
    arena,
    quiz,
    worldBoss,
    eliteCopies = 5,
    beastCards,
    escort = 9,
    trainingGround = 11,
    gemRoad,
    forge,
    strongholdWar,
    rebirth = 16,
};

enum class GuildActivity : uint8_t { prayer = 7, ninjaRoad, boss, sealDemon, arena, escortHelp = 15, rebirthBoss = 17 };

enum class ePromotionType : uint8_t { none, salary, arenaReward, touchGold, flowers, vigour };

// What gold can end early.
enum class Cooldown : uint8_t { arena = 1, quiz, bossRevival, seal };

}  // namespace zav
