#pragma once
// Pictures in the tree. A missing picture gives an empty sprite, never null. The size is right at once.
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/scene/Node.h"

namespace engine {

class Sprite : public Node {  // anchor (0.5, 0.5)
public:
    Sprite();
    explicit Sprite(Ref<SpriteFrame> frame);
    explicit Sprite(Ref<Texture> texture);
    explicit Sprite(std::string_view file);

    void setFrame(Ref<SpriteFrame> frame);  // null: empty
    void setTexture(Ref<Texture> texture);
    void setFile(std::string_view file);
    const Ref<SpriteFrame>& frame() const { return frame_; }

    void setFlipX(bool flip) { flipX_ = flip; }
    bool flipX() const { return flipX_; }
    void setBlend(Blend blend);
    void setShader(Ref<Shader> shader);  // null: the usual one. Under any other, tint and opacity rest

protected:
    void draw(Renderer&) override;

private:
    void judgeOpaque();
    Ref<SpriteFrame> frame_;
    Ref<Shader> shader_;
    Blend blend_ = Blend::normal;
    bool flipX_ = false;
};

// Nine parts: the corners keep their size, the rest stretches. Anchor (0.5, 0.5).
class NineSlice : public Node {
public:
    // Without caps the middle third stretches. `middle`: the part that stretches, in points, y down from the upper left.
    explicit NineSlice(Ref<SpriteFrame> frame, Size size = {}, std::optional<Rect> middle = {});
    explicit NineSlice(std::string_view file, Size size = {}, std::optional<Rect> middle = {});
    void setFrame(Ref<SpriteFrame> frame);
    const Ref<SpriteFrame>& frame() const { return frame_; }
    void setShader(Ref<Shader> shader) { shader_ = std::move(shader); }

protected:
    void draw(Renderer&) override;

private:
    Ref<SpriteFrame> frame_;
    Ref<Shader> shader_;
    std::optional<Rect> middle_;
};

}  // namespace engine
