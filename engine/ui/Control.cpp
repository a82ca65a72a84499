#include "engine/ui/Control.h"

#include "engine/ui/ScrollView.h"

namespace engine {

bool isHit(const Node& node, Point world)
{
    if (!node.holds(world)) return false;
    for (const Node* n = &node; n; n = n->parent())
        if (!n->isVisible() || (n->clip() && !n->clip()->contains(n->fromWorld(world)))) return false;
    const ScrollView* list = scrollAround(node);
    return !list || !list->isGliding();
}

}  // namespace engine
