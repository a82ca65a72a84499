#pragma once
// The hero, small, on the world map, which walks it: walking() in every frame.
#include "map/figures/IRoleBaseView.h"

namespace zav {

inline constexpr std::string_view kWorldWalkOver = "NOTE_WORLD_WALK_OVER";

class WorldRoleView : public IRoleBaseView {
public:
    WorldRoleView();

    void stopWalking() override;
};

}  // namespace zav
