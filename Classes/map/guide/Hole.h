#pragma once
// What a mask of the guide leaves open: a rectangle of the screen, or a node. The hole follows its node, so it may be asked for
// while the window is being built or slides in, and the mask goes when the node is hidden or its window closes.
#include "engine/scene/Node.h"

#include <optional>

namespace zav {

class Hole {
public:
    Hole(engine::Rect onScreen) : rect_(onScreen) {}     // an empty one opens nothing
    Hole(engine::Node& target, engine::Size size = {});  // around its middle; without a size as large as it is

    engine::Rect onScreen() const;
    bool isLost() const;

private:
    engine::Rect rect_;  // with a target, only its size counts
    std::optional<engine::Weak<engine::Node>> target_;
};

}  // namespace zav
