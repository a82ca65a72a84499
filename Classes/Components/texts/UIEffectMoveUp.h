#pragma once
// What the player just won rises over the middle of the screen and fades. It takes no touch.
//
//     window.add(make<UIEffectMoveUp>(task.rewards));
#include "core/data/RewardVO.h"
#include "engine/scene/Scene.h"

#include <string>
#include <vector>

namespace zav {

class UIEffectMoveUp : public engine::Layer {
public:
    explicit UIEffectMoveUp(const std::string& text);
    explicit UIEffectMoveUp(const std::vector<RewardVO>& rewards);  // side by side

private:
    void rise(engine::Node* what, engine::Ref<engine::Action> way);
};

}  // namespace zav
