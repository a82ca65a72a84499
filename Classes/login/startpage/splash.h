#pragma once
// What the player sees first: the maker's sign, and on some channels the channel's own picture before or after it.
#include "engine/scene/Node.h"

namespace zav {

// Leaves the layer empty and then calls `done`.
void playSplash(engine::Node& layer, int channel, std::function<void()> done);

}  // namespace zav
