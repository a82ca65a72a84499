#pragma once
// Collects quads and draws those that follow each other with one texture, program and blend mode in one call.
#include "engine/base/Geometry.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace engine {

class Shader;
class Texture;

enum class Blend { normal, add, multiply, screen, none };

struct Vertex {
    float x, y;  // world
    float u, v;
    uint8_t r, g, b, a;  // multiplied by alpha
};

class Renderer {
public:
    void begin(Size design);
    void end();

    // The node that draws: its transform and what is left of its clip.
    const Transform& transform() const { return transform_; }

    // Corners: lower left, lower right, upper left, upper right. No texture: plain colour. No shader: the usual one.
    void quad(const Texture* texture, const std::array<Vertex, 4>& corners, Blend blend = Blend::normal,
              Shader* shader = nullptr);
    // For many at once; a multiple of four corners.
    void quads(const Texture* texture, std::span<const Vertex> corners, Blend blend = Blend::normal, Shader* shader = nullptr);
    void triangles(std::span<const Vertex> corners);  // plain colour
    void lines(std::span<const Vertex> ends, float width);

    void pushTransform(const Transform& world);
    void popTransform();
    void pushClip(const Rect& world);  // inside the one around it
    void popClip();

    void drawInto(Texture* target);               // null: the screen again
    int drawCalls() const { return drawCalls_; }  // of the last frame
    void flush();

private:
    Transform transform_;
    int drawCalls_ = 0;
};

Renderer& renderer();

}  // namespace engine
