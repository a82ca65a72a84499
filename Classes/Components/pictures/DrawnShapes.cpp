#include "Components/pictures/DrawnShapes.h"

using namespace engine;

namespace zav {

Line::Line(float thickness, float length, Color color, int opacity) { initLine(thickness, length, color, opacity); }

// Callers give the thickness in pixels, two of which make a point.
void Line::initLine(float thickness, float length, Color color, int opacity)
{
    clear();
    line({0, 0}, {length, 0}, color, thickness / 2, opacity);
}

GraphShapeSquare::GraphShapeSquare(Size size, Color color, int opacity, ShapeType type)
{
    setSize(size);
    setAnchor({0.5f, 0.5f});
    if (type == ShapeType::filled)
        fill({{0, 0}, size}, color, opacity);
    else
        rect({{0, 0}, size}, color, 1, opacity);
}

GraphShapeCircle::GraphShapeCircle(float radius, Color color, int opacity)
{
    setSize({2 * radius, 2 * radius});
    setAnchor({0.5f, 0.5f});
    setColor(color);
    setOpacity(opacity);
}

// In slices, one over the other.
void GraphShapeCircle::draw(Renderer& renderer)
{
    constexpr int kSlices = 32;
    const auto corner = [&](int slice, float side) {
        const float angle = float(M_PI) * (float(slice) / kSlices - 0.5f);
        const Point out = Point{side * std::cos(angle), std::sin(angle)} * (size().width / 2);
        return Vertex{renderer.transform()(size().center() + out), {}, Shade{color(), shownOpacity()}};
    };
    for (int i = 0; i < kSlices; ++i)
        renderer.quads(nullptr, std::array{corner(i, -1), corner(i, 1), corner(i + 1, -1), corner(i + 1, 1)});
}

DrawSquareBg::DrawSquareBg(Size size, Paint fill, Paint border) : fill_(fill)
{
    setSize(size);
    setBorder(border, 1);
}

void DrawSquareBg::setBorder(Paint border, float lineWidth)
{
    border_ = border;
    lineWidth_ = lineWidth;
    clear();
    fill({{0, 0}, size()}, fill_.color, fill_.opacity);
    rect({{0, 0}, size()}, border.color, lineWidth, border.opacity);
}

}  // namespace zav
