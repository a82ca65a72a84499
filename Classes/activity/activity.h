#pragma once
// The activities are what brings a player back each day: the helper hub with its welfare, tasks and quiz (helper, daily), the
// sign-in and the recharge events (events, centre), achievements and level-up awards (awards), and paying money (recharge).
// Nothing counts as claimed or bought before the server says so, no claim goes out twice, and nothing outlives the role.
//
// This is their front door: what the floors below ask of them. Their windows open through core/Door.h.
#include "activity/helper/tiles.h"
#include "engine/base/Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Node;
}

namespace zav {

// --- the helper hub, daily welfare and achievements
bool hasTurnsLeft(GuildActivity activity);                                          // today, as the hub's last list says
inline constexpr std::string_view kSealCooldownCleared = "seal cool-down cleared";  // of the forbidden art
void openArenaReward(engine::Node& parent);  // where the rank reward is claimed; the parent is as large as the screen
void askForDailyWelfare();                   // after something of it was claimed
std::optional<std::string> achievementName(uint32_t id);

// --- recharge and VIP
struct VigourOffer {
    uint32_t price, gained, purchasesLeft;
};
std::optional<VigourOffer> nextVigourOffer();  // none when the hero may buy no more today
int highestVipLevel();
uint32_t goldForVipLevel(int level);  // recharged in all; 0 when there is no such level
bool isRechargeOpen();

// --- what there is to win
void showGiftContents(uint32_t packageItemId);
void showGiftContents(const std::vector<uint32_t>& possibleItemIds);
// Below a point of the parent, until the next touch.
void showTextTip(engine::Node& parent, engine::Point at, const std::string& name, const std::string& description, int quality);

// --- festivals
std::optional<uint32_t> nextNationalDayStage(uint32_t score);  // the score that it takes; none after the last

}  // namespace zav
