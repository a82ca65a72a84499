#pragma once
// Points, sizes, rectangles and colours. Design points; the origin is at the lower left and y grows upwards.
#include <cmath>
#include <cstdint>

namespace engine {

struct Point {
    float x = 0, y = 0;

    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, float k) { return {a.x * k, a.y * k}; }
    friend bool operator==(Point a, Point b) = default;
    float length() const { return std::hypot(x, y); }
};

inline float distance(Point a, Point b) { return (a - b).length(); }

struct Size {
    float width = 0, height = 0;

    friend Size operator*(Size a, float k) { return {a.width * k, a.height * k}; }
    friend bool operator==(Size a, Size b) = default;
    Point center() const { return {width / 2, height / 2}; }
};

struct Rect {
    Point origin;
    Size size;

    Rect() = default;
    Rect(Point origin, Size size) : origin(origin), size(size) {}
    Rect(float x, float y, float width, float height) : origin{x, y}, size{width, height} {}

    float left() const { return origin.x; }
    float right() const { return origin.x + size.width; }
    float bottom() const { return origin.y; }
    float top() const { return origin.y + size.height; }
    Point center() const { return origin + size.center(); }
    bool contains(Point p) const { return p.x >= left() && p.x <= right() && p.y >= bottom() && p.y <= top(); }
    friend bool operator==(const Rect& a, const Rect& b) = default;
};

struct Color {
    uint8_t r = 255, g = 255, b = 255;
    friend bool operator==(Color a, Color b) = default;
};

inline constexpr Color kWhite{255, 255, 255}, kBlack{0, 0, 0}, kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255},
    kYellow{255, 255, 0}, kGray{166, 166, 166};

// A 2D transform: x' = a*x + c*y + tx, y' = b*x + d*y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // First `inner`, then this one.
    Transform operator*(const Transform& inner) const
    {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    Transform inverse() const;         // of one that cannot be inverted (scale 0): all points go to the far outside
    Rect bounds(const Rect& r) const;  // the upright rectangle around the transformed one
};

}  // namespace engine
