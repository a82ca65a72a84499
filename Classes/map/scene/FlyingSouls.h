#pragma once
// The ninja souls that a battle has brought fly over the screen to the hero, and after him when he walks on.
#include "engine/scene/Node.h"

namespace zav {

class FlyingSouls : public engine::Node {
public:
    FlyingSouls(engine::Node& hero, int count);

private:
    void chase();
    void fly(engine::Node& soul, engine::Ref<engine::Action> way);

    engine::Weak<engine::Node> hero_;
};

}  // namespace zav
