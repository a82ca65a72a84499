#pragma once
// A scene of the 2D layer's own parts, until the game has a first scene of its own.
#include "engine/scene/Scene.h"

namespace desktop {

engine::Ref<engine::Scene> demoScene();

}  // namespace desktop
