#pragma once
// Creates a role: class, gender and name. Posts "KWCreateRolePanel_backHandler_notefy" when the player goes back.
#include "engine/scene/Scene.h"

namespace zav {

class KWCreateRolePanel : public engine::Layer {};

}  // namespace zav
