#pragma once
// Drawn lines and rectangles, and pictures made of others.
#include "engine/draw/Sprite.h"

namespace engine {

class Shapes : public Node {
public:
    void line(Point from, Point to, Color color, float width = 1, int opacity = 255);
    void rect(const Rect& rect, Color color, float width = 1, int opacity = 255);  // its outline, drawn inside
    void fill(const Rect& rect, Color color, int opacity = 255);
    void clear() { shapes_.clear(); }

protected:
    void draw(Renderer&) override;

private:
    struct Shape {
        std::array<Point, 4> corners;
        Color color;
        int opacity;
    };
    std::vector<Shape> shapes_;
};

// What of a picture lies on the opaque parts of a mask, as large as the mask. Its place counts from the mask's lower left
// corner.
Ref<Sprite> maskedSprite(Ref<Node> picture, Ref<Sprite> mask);

}  // namespace engine
