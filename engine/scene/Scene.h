#pragma once
// Layers fill the design area; a scene is the root of a tree that the director runs.
#include "engine/scene/Touch.h"

namespace engine {

// Size of the window, anchor (0.5, 0.5) that its position ignores.
class Layer : public TouchNode {
public:
    Layer();
};

class Scene : public Node {
public:
    Scene();  // size of the window
};

class ColorLayer : public Layer {
public:
    ColorLayer(Color color, int opacity = 255);
    ColorLayer(Color color, int opacity, Size size);

protected:
    void draw(Renderer&) override;
};

}  // namespace engine
