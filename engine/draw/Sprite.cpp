#include "engine/draw/Sprite.h"

#include <algorithm>

namespace engine {

static Ref<SpriteFrame> wholeFrame(Ref<Texture> texture) { return texture ? make<SpriteFrame>(std::move(texture)) : nullptr; }

Sprite::Sprite() { setAnchor({0.5f, 0.5f}); }
Sprite::Sprite(Ref<SpriteFrame> frame) : Sprite() { setFrame(std::move(frame)); }
Sprite::Sprite(Ref<Texture> texture) : Sprite() { setTexture(std::move(texture)); }
Sprite::Sprite(std::string_view file) : Sprite() { setFile(file); }

void Sprite::setFrame(Ref<SpriteFrame> frame)
{
    frame_ = std::move(frame);
    setSize(frame_ ? frame_->size() : Size{});
    judgeOpaque();
}

void Sprite::setBlend(Blend blend)
{
    blend_ = blend;
    judgeOpaque();
}

void Sprite::setShader(Ref<Shader> shader)
{
    shader_ = std::move(shader);
    judgeOpaque();
}

void Sprite::judgeOpaque()
{
    const bool isWhole =
        frame_ && frame_->texture() && frame_->texture()->isOpaque() && frame_->place() == Rect({}, frame_->size());
    setOpaque(isWhole && blend_ == Blend::normal && !shader_);
}

void Sprite::setTexture(Ref<Texture> texture) { setFrame(wholeFrame(std::move(texture))); }
void Sprite::setFile(std::string_view file) { setTexture(textures().load(file)); }

void Sprite::draw(Renderer& renderer)
{
    if (!frame_) return;
    judgeOpaque();  // an update may have changed the frame
    const Shade shade = shader_ ? Shade{} : Shade{color(), shownOpacity()};
    const Transform& toWorld = renderer.transform();
    Rect place = frame_->place();
    if (flipX_) place.origin.x = frame_->size().width - place.right();
    Vertex corners[4];
    for (int i = 0; i < 4; ++i) {
        const bool right = i & 1, upper = i & 2;
        corners[i] = {toWorld({right ? place.right() : place.left(), upper ? place.top() : place.bottom()}),
                      frame_->uv(right != flipX_, upper), shade};
    }
    renderer.quads(frame_->texture().get(), corners, blend_, shader_.get());
}

// --- nine-slice

NineSlice::NineSlice(Ref<SpriteFrame> frame, Size size, std::optional<Rect> middle) : middle_(middle)
{
    setAnchor({0.5f, 0.5f});
    setFrame(std::move(frame));
    if (size != Size{}) setSize(size);
}

NineSlice::NineSlice(std::string_view file, Size size, std::optional<Rect> middle)
    : NineSlice(wholeFrame(textures().load(file)), size, middle)
{
}

void NineSlice::setFrame(Ref<SpriteFrame> frame)
{
    frame_ = std::move(frame);
    if (frame_ && size() == Size{}) setSize(frame_->size());
}

// One direction: four edges in the picture (0 to 1 of what trimming left) and where they are shown.
struct Edges {
    float picture[4], shown[4];
};

// `first` and `last`: the caps, in points. They shrink together when there is no room for both.
static Edges slice(float full, float first, float last, float from, float to, float size)
{
    const float shrink = std::min(1.f, size / std::max(first + last, 0.001f));
    auto place = [&](float at) {
        if (at <= first) return at * shrink;
        if (at >= full - last) return size - (full - at) * shrink;
        return first * shrink + (at - first) / (full - first - last) * (size - (first + last) * shrink);
    };
    Edges edges;
    const float cuts[] = {0, first, full - last, full};
    for (int i = 0; i < 4; ++i) {
        const float at = std::clamp(cuts[i], from, to);
        edges.picture[i] = (at - from) / std::max(to - from, 0.001f);
        edges.shown[i] = place(at);
    }
    return edges;
}

void NineSlice::draw(Renderer& renderer)
{
    if (!frame_) return;
    const Size full = frame_->size();
    // As a point's place from the lower left.
    Rect middle{full.width / 3, full.height / 3, full.width / 3, full.height / 3};
    if (middle_) middle = {{middle_->left(), full.height - middle_->top()}, middle_->size};
    const Rect& place = frame_->place();
    const Edges x = slice(full.width, middle.left(), full.width - middle.right(), place.left(), place.right(), size().width);
    const Edges y = slice(full.height, middle.bottom(), full.height - middle.top(), place.bottom(), place.top(), size().height);

    const Shade shade = shader_ ? Shade{} : Shade{color(), shownOpacity()};
    const Transform& toWorld = renderer.transform();
    Vertex corners[9 * 4], *corner = corners;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            for (int i = 0; i < 4; ++i) {
                const int h = column + (i & 1), v = row + (i >> 1);
                *corner++ = {toWorld({x.shown[h], y.shown[v]}), frame_->uv(x.picture[h], y.picture[v]), shade};
            }
    renderer.quads(frame_->texture().get(), corners, Blend::normal, shader_.get());
}

}  // namespace engine
