#pragma once
// The front door of the activities: what the floors below ask of them. Their windows open through core/Door.h.
#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Node;
}

namespace zav {

// --- daily welfare and achievements
void openArenaReward(engine::Node& parent);  // where the rank reward is claimed; the parent is as large as the screen
std::optional<std::string> achievementName(uint32_t id);

}  // namespace zav
