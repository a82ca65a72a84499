#include "map/guide/Hole.h"

#include "core/ui/PopUpManager.h"

namespace zav {

using namespace engine;

Hole::Hole(Node& target, Size size) : rect_({}, size), target_(&target) {}

Rect Hole::onScreen() const
{
    if (!target_) return rect_;
    const Node* target = target_->get();
    if (!target) return {};
    const Point middle = target->toWorld(target->size().center()), half = middle - target->toWorld({0, 0});
    const Size size = rect_.size.width > 0 ? rect_.size : Size{2 * half.x, 2 * half.y};
    return {middle - size.center(), size};
}

bool Hole::isLost() const
{
    if (!target_) return false;
    const Node* target = target_->get();
    return !target || !target->isRunning() || !target->isShown() || PopUpManager::isLeaving(target);
}

}  // namespace zav
