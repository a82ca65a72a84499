#pragma once
// Ground for the kit's galleries.
#include "engine/scene/Scene.h"

namespace desktop {

// A new scene with wood, a dark panel, and a place for pop-ups. Widgets go on the layer that comes back.
engine::Layer* samplePage();

}  // namespace desktop
