#pragma once
// Ground for what no screen of the game shows yet.
#include "engine/scene/Scene.h"

namespace desktop {

// A new scene with wood, a dark panel, and the places of pop-ups and tips. Widgets go on the layer that comes back.
engine::Layer* samplePage();

}  // namespace desktop
