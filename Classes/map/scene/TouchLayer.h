#pragma once
// The map under the finger: a tap sends the hero to that spot, and a finger that stays or moves leads him on.
#include "engine/scene/Scene.h"

#include <optional>

namespace zav {

class MapScene;

class TouchLayer : public engine::Layer {
public:
    explicit TouchLayer(MapScene& scene);

    void steer();                      // in every frame
    void letGo() { finger_.reset(); }  // the finger that is down steers no more

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

private:
    engine::Point onMap(engine::Point onScreen) const;

    MapScene& scene_;
    std::optional<engine::Touch> finger_;
    int64_t leadsFrom_ = 0;  // until then it taps
};

}  // namespace zav
