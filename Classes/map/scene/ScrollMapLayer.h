#pragma once
// A layer as wide as the map, of which the window shows a part. The camera is nothing but the x of such layers.
#include "engine/scene/Node.h"

namespace zav {

class ScrollMapLayer : public engine::Node {
public:
    int mapWidth = 0;

    void updatePosition(float x);  // as near to x as the map's ends allow
    void loopMapItem();            // after that: its strips of ground that have left the window come back on the other side
};

}  // namespace zav
