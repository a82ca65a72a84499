#include "Components/texts/UnderlineLabel.h"

using namespace engine;

namespace zav {

void UnderlineLabel::draw(Renderer& renderer)
{
    ShaderLabelFX::draw(renderer);
    constexpr float kBottom = 0, kTop = 1;
    const Shade shade{color(), shownOpacity()};
    const auto corner = [&](float x, float y) { return Vertex{renderer.transform()({x, y}), {}, shade}; };
    const float width = size().width;
    renderer.quads(nullptr, std::array{corner(0, kBottom), corner(width, kBottom), corner(0, kTop), corner(width, kTop)});
}

}  // namespace zav
