#pragma once
// The side modes: games beside the story, which the helper hub and the main screen open through their doors (core/Door.h).
// This is what the floors below ask of them: the spirit beasts, and the stages of beast power that partners gain from them.
#include "engine/base/Geometry.h"

#include <cstdint>
#include <string>

namespace engine {
class Node;
}

namespace zav {

std::string beastName(uint8_t id);           // "" when there is none
std::string beastStageName(uint32_t stage);  // likewise

std::string beastStageNameOf(uint32_t partnerId);
engine::Color beastStageColorOf(uint32_t partnerId);
bool hasNextBeastStage(uint32_t partnerId);
bool canRaiseBeastStage(uint32_t partnerId);
void raiseBeastStage(uint32_t partnerId, engine::Node* window);  // asks first; or tells what the hero lacks for it

}  // namespace zav
