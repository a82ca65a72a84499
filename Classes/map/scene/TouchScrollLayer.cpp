#include "map/scene/TouchScrollLayer.h"

namespace zav {

void TouchScrollLayer::touchEnded(const engine::Touch& touch)
{
    const bool isTap = follows(touch) && !wasDragged();
    ScrollView::touchEnded(touch);
    if (isTap && onTap) onTap(touch.position - parent()->toWorld(position()), touch.position);
}

}  // namespace zav
