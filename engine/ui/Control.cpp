#include "engine/ui/Control.h"

namespace engine {

bool isHit(const Node& node, Point world) { return isSeen(node, world) && !node.rests(); }

bool isSeen(const Node& node, Point world)
{
    if (!node.holds(world)) return false;
    for (const Node* n = &node; n; n = n->parent())
        if (!n->isVisible() || (n->clip() && !n->clip()->contains(n->fromWorld(world)))) return false;
    return true;
}

}  // namespace engine
