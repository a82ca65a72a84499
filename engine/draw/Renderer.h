#pragma once
// Draws textured quads. Those that follow each other with one texture, shader, blend mode and clip go out in one call.
//
// A frame is drawn into a canvas of the frame's size, not into the window: so pictures can be saved in every mode, and the
// host shows the canvas before it swaps.
#include "engine/base/Geometry.h"
#include "engine/draw/Image.h"
#include "engine/draw/Shader.h"

#include <array>
#include <span>
#include <vector>

namespace engine {

class Texture;

enum class Blend { normal, add, multiply, screen, none, mask };  // mask: what is there stays where this is opaque

// A colour as the graphics chip wants it: multiplied by its opacity.
struct Shade {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    Shade() = default;
    Shade(Color color, float opacity);  // 0 to 1
};

struct Vertex {
    Point at;  // world
    Point uv;  // 0 to 1, from the upper left of the texture
    Shade shade;
};

class Renderer {
public:
    static bool canDraw();  // there is a drawing context; tests of mere logic have none
    // One frame. The design area is shown whole, in the middle; the bars beside it stay black.
    void begin(Size design, Size framePixels);
    // A picture instead; also in the middle of a frame, which goes on after end(). What was in the texture is gone.
    void begin(Texture& target, Size design);
    void end();

    void show(Size windowPixels);  // copies the canvas into the window; for the host
    Image picture() const;         // the last frame
    Image read(const Texture& target) const;
    int drawCalls() const { return drawCalls_; }  // of the last frame
    void restore();  // everything in graphics memory, textures and shaders too: the context was lost

    // The node that draws: from its own space to the world.
    const Transform& transform() const { return transforms_.back(); }
    void pushTransform(const Transform& toWorld) { transforms_.push_back(toWorld); }
    void popTransform() { transforms_.pop_back(); }
    void pushClip(const Rect& world);  // inside the one around it
    void popClip();

    // Corners of each quad: lower left, lower right, upper left, upper right. Without a texture: plain colour. Without a
    // shader: the texture tinted by the shade.
    void quads(Texture* texture, std::span<const Vertex> corners, Blend blend = Blend::normal, Shader* shader = nullptr);
    // A rectangle of the drawing node's space in plain colour.
    void fill(const Rect& own, Shade shade);
    void flush();

private:
    struct Box {  // pixels of the target, from its upper left
        int left, top, right, bottom;
        bool operator==(const Box&) const = default;
    };
    struct Target {
        Texture* texture;
        Transform toPixels;
        std::vector<Box> clips;
    };
    struct Batch {  // what quads of one draw call share
        const Texture* texture = nullptr;
        Shader* shader = nullptr;
        Blend blend = Blend::normal;
        Box clip{};
        bool operator==(const Batch&) const = default;
    };
    void prepare();
    void aim();  // at the target on top

    std::vector<Transform> transforms_{{}};
    std::vector<Target> targets_;
    Batch batch_;
    std::vector<Vertex> vertices_;
    Ref<Texture> canvas_, white_;
    Ref<Shader> plain_;
    std::array<float, 4> view_{};  // scale and offset from the world to the target
    unsigned frameBuffer_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
    int drawCalls_ = 0;
};

Renderer& renderer();

}  // namespace engine
