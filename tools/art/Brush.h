#pragma once
// Paints in points, origin at the upper left, usually two pixels a point: gradients, rounded boxes, soft shadows and letters
// over Cairo. Everything that the lists of sandbox/world/art/ can name is built from these.
#include <cairo.h>

#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <random>
#include <string>
#include <string_view>

namespace tools {

struct Paint {  // a colour, 0 to 1
    double r = 0, g = 0, b = 0, a = 1;

    Paint lighter(double part) const;  // toward white
    Paint darker(double part) const;   // toward a warm black
    Paint clear(double alpha) const { return {r, g, b, alpha}; }
    static Paint mix(const Paint& from, const Paint& to, double part);
    static std::optional<Paint> named(std::string_view word);  // a colour of the palette, or #rrggbb
};

struct Box {
    double x = 0, y = 0, w = 0, h = 0;
    Box inset(double by) const { return {x + by, y + by, w - 2 * by, h - 2 * by}; }
    double cx() const { return x + w / 2; }
    double cy() const { return y + h / 2; }
};

class Brush {
public:
    Brush(double width, double height, double pixelsAPoint = 2);

    double width() const { return width_; }
    double height() const { return height_; }
    Box all() const { return {0, 0, width_, height_}; }
    cairo_t* operator*() const { return context_.get(); }
    cairo_surface_t* surface() const { return surface_.get(); }

    // paths
    void box(const Box& box, double radius = 0) const;
    void circle(double x, double y, double radius) const;
    void oval(double x, double y, double rx, double ry) const;

    // what fills the path just made; the path stays when `keep` is set
    void fill(const Paint& paint, bool keep = false) const;
    void fillDown(const Paint& top, const Paint& bottom, bool keep = false) const;                // from its top to its bottom
    void fillAround(double x, double y, double radius, const Paint& in, const Paint& out) const;  // from a point outward
    void stroke(const Paint& paint, double width, bool keep = false) const;

    void glow(double x, double y, double rx, double ry, const Paint& paint) const;     // soft light or shadow
    void grain(const Box& box, const Paint& paint, int strokes, unsigned seed) const;  // long faint fibres: wood
    void specks(const Box& box, const Paint& paint, int count, unsigned seed) const;   // soft blots: old paper

    // Text around a point, with an edge; returns its width. An edge of 0 width is none.
    double letters(std::string_view text, double x, double y, double size, const Paint& top, const Paint& bottom,
                   const Paint& edge, double edgeWidth) const;

private:
    struct Free {
        void operator()(cairo_t* c) const { cairo_destroy(c); }
        void operator()(cairo_surface_t* s) const { cairo_surface_destroy(s); }
    };
    double width_, height_;
    std::unique_ptr<cairo_surface_t, Free> surface_;
    std::unique_ptr<cairo_t, Free> context_;
};

// While it lives the context writes with the Chinese font, and no other does: two threads in Cairo's cache of letters may wait
// for each other for ever.
class Letters {
public:
    Letters(cairo_t* context, double size);

private:
    const std::lock_guard<std::mutex> lock_;
};

// While it lives everything is drawn moved, turned or scaled.
class Placed {
public:
    Placed(const Brush& brush, double x, double y, double scaleX = 1, double scaleY = 0, double degrees = 0);
    ~Placed() { cairo_restore(context_); }
    Placed(const Placed&) = delete;

private:
    cairo_t* context_;
};

}  // namespace tools
