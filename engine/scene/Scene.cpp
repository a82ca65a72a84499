#include "engine/scene/Scene.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

Layer::Layer()
{
    setAnchor({0.5f, 0.5f});
    setIgnoresAnchor(true);
    setSize(director().size());
}

Scene::Scene()
{
    setAnchor({0.5f, 0.5f});
    setIgnoresAnchor(true);
    setSize(director().size());
}

ColorLayer::ColorLayer(Color color, int opacity) : ColorLayer(color, opacity, director().size()) {}

ColorLayer::ColorLayer(Color color, int opacity, Size size)
{
    setColor(color);
    setOpacity(opacity);
    setSize(size);
    setOpaque(true);
}

void ColorLayer::draw(Renderer& renderer) { renderer.fill({{}, size()}, Shade(color(), shownOpacity())); }

}  // namespace engine
