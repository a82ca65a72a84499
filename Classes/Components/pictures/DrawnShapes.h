#pragma once
// Separators, frames and boxes that are drawn, not painted.
#include "engine/draw/Shapes.h"

namespace zav {

// From its place to the right.
class Line : public engine::Shapes {
public:
    Line(float thickness, float length, engine::Color color, int opacity = 255);
    void initLine(float thickness, float length, engine::Color color, int opacity = 255);
};

enum class ShapeType { filled, outline };

class GraphShapeSquare : public engine::Shapes {  // anchor (0.5, 0.5)
public:
    GraphShapeSquare(engine::Size size, engine::Color color, int opacity = 255, ShapeType type = ShapeType::filled);
};

class GraphShapeCircle : public engine::Node {  // filled; anchor (0.5, 0.5)
public:
    GraphShapeCircle(float radius, engine::Color color, int opacity = 255);

protected:
    void draw(engine::Renderer&) override;
};

// A filled box with a border.
class DrawSquareBg : public engine::Shapes {
public:
    struct Paint {
        engine::Color color;
        int opacity = 255;
    };
    DrawSquareBg(engine::Size size, Paint fill, Paint border);

    const Paint& border() const { return border_; }
    float lineWidth() const { return lineWidth_; }
    void setBorder(Paint border, float lineWidth);

private:
    Paint fill_, border_;
    float lineWidth_ = 1;
};

}  // namespace zav
