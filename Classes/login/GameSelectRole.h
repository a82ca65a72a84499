#pragma once
// The account's roles, one of which enters the game. Posts "GameSelectRole_CreateRole" when the player wants another one.
#include "engine/scene/Scene.h"

namespace zav {

class GameSelectRole : public engine::Layer {
public:
    inline static uint64_t selectedRoleId = 0;  // the one to choose when the cards are built next; 0 = none
    void initView() {}                          // builds the cards from the account's roles
};

}  // namespace zav
