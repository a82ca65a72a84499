#pragma once
// Draws attention to a button or picture: it pops to twice its size and fades, then `done` runs.
#include "engine/ui/Control.h"

namespace zav {

void SpritePlayAnimate(engine::Node* node, engine::Callback<engine::Node> done = {});

}  // namespace zav
