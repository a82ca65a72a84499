#include "map/scene/ScrollMapLayer.h"

#include "core/ui/MapBackground.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

void ScrollMapLayer::updatePosition(float x)
{
    const float rightEnd = std::min(engine::director().size().width - float(mapWidth), 0.f);
    setPosition(std::clamp(x, rightEnd, 0.f), position().y);
}

void ScrollMapLayer::loopMapItem()
{
    for (const engine::Ref<Node>& child : children())
        if (auto* strip = dynamic_cast<MapImage*>(child.get())) strip->fragmentRefresh(position().x);
}

}  // namespace zav
