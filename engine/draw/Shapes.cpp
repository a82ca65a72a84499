#include "engine/draw/Shapes.h"

namespace engine {

void Shapes::line(Point from, Point to, Color color, float width, int opacity)
{
    const float length = distance(from, to);
    if (length == 0) return;
    const Point half = Point{from.y - to.y, to.x - from.x} * (width / 2 / length);
    shapes_.push_back({{from - half, to - half, from + half, to + half}, color, opacity});
}

void Shapes::rect(const Rect& r, Color color, float width, int opacity)
{
    const float inner = r.size.height - 2 * width;
    fill({r.left(), r.bottom(), r.size.width, width}, color, opacity);
    fill({r.left(), r.top() - width, r.size.width, width}, color, opacity);
    fill({r.left(), r.bottom() + width, width, inner}, color, opacity);
    fill({r.right() - width, r.bottom() + width, width, inner}, color, opacity);
}

void Shapes::fill(const Rect& r, Color color, int opacity)
{
    shapes_.push_back({{r.origin, {r.right(), r.bottom()}, {r.left(), r.top()}, {r.right(), r.top()}}, color, opacity});
}

void Shapes::draw(Renderer& renderer)
{
    for (const Shape& shape : shapes_) {
        const Shade shade{shape.color, shownOpacity() * shape.opacity / 255};
        Vertex corners[4];
        for (size_t i = 0; i < 4; ++i) corners[i] = {renderer.transform()(shape.corners[i]), {}, shade};
        renderer.quads(nullptr, corners);
    }
}

// A tree as a picture. It is drawn when it is first shown: in the background there is nothing to draw with.
class Drawing : public Texture {
public:
    Drawing(Ref<Node> tree, Size size)
        : Texture(int(std::ceil(size.width * 2)), int(std::ceil(size.height * 2))), tree_(std::move(tree)), size_(size)
    {
    }

private:
    void load() override
    {
        Texture::load();
        const Ref<Node> tree = std::exchange(tree_, nullptr);
        if (!tree) return;
        renderer().begin(*this, size_);
        tree->visit(renderer(), {}, 1);
        renderer().flush();
        keep(renderer().read(*this));
        renderer().end();
    }
    Ref<Node> tree_;
    const Size size_;
};

Ref<Sprite> maskedSprite(Ref<Node> picture, Ref<Sprite> mask)
{
    if (!mask->frame()) return make<Sprite>();
    mask->setAnchor({0, 0});
    mask->setPosition({});
    mask->setBlend(Blend::mask);
    const Size size = mask->bounds().size;
    auto both = make<Node>();
    // What was trimmed off the mask is not drawn, so it would hide nothing.
    both->setClip(mask->toParent().bounds(mask->frame()->place()));
    both->add(std::move(picture), 0);
    both->add(std::move(mask), 1);
    return make<Sprite>(make<Drawing>(std::move(both), size));
}

}  // namespace engine
