#pragma once
// Draws attention to a button or picture: it pops to twice its size and fades, then `done` runs.
#include "engine/ui/Control.h"

namespace zav {

void SpritePlayAnimate(engine::Node* node, engine::Callback<engine::Node> done = {});
void keepPopping(engine::Node* node);  // again and again, until it is removed

}  // namespace zav
