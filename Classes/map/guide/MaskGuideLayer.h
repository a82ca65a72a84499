#pragma once
// Darkens the screen and takes every touch, except in its holes, which blink. After five seconds a button ends it.
#include "engine/draw/Shapes.h"
#include "engine/scene/Scene.h"
#include "map/guide/Hole.h"

#include <vector>

namespace zav {

class MaskGuideLayer : public engine::Layer {
public:
    explicit MaskGuideLayer(const std::vector<Hole>& holes);

    bool touchBegan(const engine::Touch& touch) override { return !isOpenAt(touch.position); }
    bool isOpenAt(engine::Point onScreen) const;
    void showFinger();  // it moves from the first hole to the last, again and again

private:
    struct Opening {
        Hole hole;
        engine::Node* frame;
        engine::Rect rect = {};
    };

    void followHoles();
    void darken();
    void offerDismissal();

    engine::Shapes* darkness_;
    std::vector<Opening> openings_;
};

}  // namespace zav
