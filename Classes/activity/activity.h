#pragma once
// The front door of the activities: what the guide, the main screen and the challenges ask of them. Cool-downs are cleared
// through spendGold() with AlertGoldType::clearCooldown or bossRevive.
#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Node;
}

namespace zav {

// --- the helper hub
void openHelperHub(int newModule = 0);  // once the server has answered. The guide points at the tile of that module
void closeHelperHub();                  // if it is open
bool isPromotionOpen();
void refreshDailyWelfare();  // after a claim: the promotion page is built anew, or the reward window leaves

// --- the window in which the arena's rank reward is claimed
void openArenaReward(engine::Node& parent);  // unless it is open; the parent's points are those of the screen
void closeArenaReward();                     // at once

// --- achievements
std::optional<std::string> achievementName(uint32_t id);

}  // namespace zav
