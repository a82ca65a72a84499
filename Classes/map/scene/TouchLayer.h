#pragma once
// The map under the finger: a touch sends the hero there, and a finger that rests keeps steering while the map moves under it.
#include "engine/scene/Scene.h"

#include <optional>

namespace zav {

class MapScene;

class TouchLayer : public engine::Layer {
public:
    explicit TouchLayer(MapScene& scene);

    void steer();  // in every frame
    void letGo();  // the finger that is down steers no more

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

private:
    engine::Point onMap(engine::Point onScreen) const;

    MapScene& scene_;
    std::optional<int> finger_;
    std::optional<engine::Point> restsAt_;  // on the screen, until the finger moves
};

}  // namespace zav
