#pragma once
// Drawn lines and rectangles, masked pictures, and bars that fill.
#include "engine/draw/Sprite.h"

namespace engine {

class Shapes : public Node {
public:
    void line(Point from, Point to, Color color, float width = 1, int opacity = 255);
    void rect(const Rect& rect, Color color, float width = 1, int opacity = 255);
    void fill(const Rect& rect, Color color, int opacity = 255);
    void clear();

protected:
    void draw(Renderer&) override;

private:
    struct Shape {
        enum { line, fill } kind;
        Point from, to;
        Color color;
        int opacity;
        float width;
    };
    std::vector<Shape> shapes_;
};

// Draws a tree into a texture once.
Ref<Texture> drawToTexture(Node& node, Size size);
// A picture seen only where the mask is opaque.
Ref<Sprite> maskedSprite(Ref<Texture> picture, Ref<Texture> mask);

}  // namespace engine
