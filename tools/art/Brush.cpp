#include "tools/art/Brush.h"

#include <cairo-ft.h>
#include <ft2build.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>
#include FT_FREETYPE_H

namespace tools {

namespace {
constexpr const char* kFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

// One warm family: lacquered wood, parchment, red and gold; the rest is muted to sit beside them.
const std::map<std::string_view, unsigned> kPalette = {
    {"white", 0xffffff},  {"black", 0x15100d},   {"ink", 0x2b1d16},   {"wood", 0x6b4127},   {"darkwood", 0x3c2417},
    {"night", 0x241a1c},  {"paper", 0xead7ab},   {"cream", 0xf8edcf}, {"sand", 0xc9a877},   {"brown", 0x8a5a35},
    {"red", 0xb8322a},    {"crimson", 0x8a1f22}, {"gold", 0xe3b04b},  {"yellow", 0xf5d76e}, {"orange", 0xdd7a2e},
    {"green", 0x5f9a4a},  {"jade", 0x3f8f7d},    {"blue", 0x3d72a8},  {"sky", 0x8fc4de},    {"navy", 0x2b3f63},
    {"purple", 0x7d4a9b}, {"pink", 0xe59aa8},    {"grey", 0x8b8680},  {"silver", 0xc8ccd2}, {"steel", 0x6d7b88},
    {"skin", 0xf5cfa6},   {"tan", 0xd9a06e},     {"fire", 0xf06a2a},  {"leaf", 0x86b04c},
};

struct Face {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    cairo_font_face_t* cairo = nullptr;
    Face()
    {
        if (FT_Init_FreeType(&library) || FT_New_Face(library, kFont, 0, &face)) {
            throw std::runtime_error(std::string(kFont) + ": cannot be read");
        }
        cairo = cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING);
    }
};
}  // namespace

Paint Paint::mix(const Paint& from, const Paint& to, double part)
{
    const auto between = [part](double x, double y) { return x + (y - x) * part; };
    return {between(from.r, to.r), between(from.g, to.g), between(from.b, to.b), between(from.a, to.a)};
}
Paint Paint::lighter(double part) const { return mix(*this, Paint{1, 0.97, 0.9, a}, part); }
Paint Paint::darker(double part) const { return mix(*this, Paint{0.09, 0.05, 0.05, a}, part); }

std::optional<Paint> Paint::named(std::string_view word)
{
    unsigned value = 0;
    if (const auto known = kPalette.find(word); known != kPalette.end()) {
        value = known->second;
    } else if (word.size() == 7 && word[0] == '#' && word.find_first_not_of("0123456789abcdefABCDEF", 1) == word.npos) {
        value = unsigned(std::stoul(std::string(word.substr(1)), nullptr, 16));
    } else {
        return {};
    }
    return Paint{(value >> 16) / 255., (value >> 8 & 255) / 255., (value & 255) / 255.};
}

Brush::Brush(double width, double height, double pixelsAPoint) : width_(width), height_(height)
{
    const auto pixels = [=](double points) { return int(std::lround(points * pixelsAPoint)); };
    surface_.reset(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels(width), pixels(height)));
    context_.reset(cairo_create(surface_.get()));
    cairo_scale(context_.get(), pixelsAPoint, pixelsAPoint);
    cairo_set_antialias(context_.get(), CAIRO_ANTIALIAS_FAST);
    cairo_set_line_join(context_.get(), CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(context_.get(), CAIRO_LINE_CAP_ROUND);
}

void Brush::box(const Box& box, double radius) const
{
    const double r = std::max(0., std::min({radius, box.w / 2, box.h / 2}));
    cairo_new_path(**this);
    if (r <= 0) return cairo_rectangle(**this, box.x, box.y, box.w, box.h);
    cairo_arc(**this, box.x + box.w - r, box.y + r, r, -M_PI / 2, 0);
    cairo_arc(**this, box.x + box.w - r, box.y + box.h - r, r, 0, M_PI / 2);
    cairo_arc(**this, box.x + r, box.y + box.h - r, r, M_PI / 2, M_PI);
    cairo_arc(**this, box.x + r, box.y + r, r, M_PI, M_PI * 3 / 2);
    cairo_close_path(**this);
}

void Brush::circle(double x, double y, double radius) const { oval(x, y, radius, radius); }

void Brush::oval(double x, double y, double rx, double ry) const
{
    cairo_new_path(**this);
    if (rx <= 0 || ry <= 0) return;
    cairo_save(**this);
    cairo_translate(**this, x, y);
    cairo_scale(**this, rx, ry);
    cairo_arc(**this, 0, 0, 1, 0, 2 * M_PI);
    cairo_restore(**this);
    cairo_close_path(**this);
}

static void finish(cairo_t* context, bool keep) { keep ? cairo_fill_preserve(context) : cairo_fill(context); }

void Brush::fill(const Paint& paint, bool keep) const
{
    cairo_set_source_rgba(**this, paint.r, paint.g, paint.b, paint.a);
    finish(**this, keep);
}

void Brush::fillDown(const Paint& top, const Paint& bottom, bool keep) const
{
    double x1, y1, x2, y2;
    cairo_path_extents(**this, &x1, &y1, &x2, &y2);
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, y1, 0, y2);
    cairo_pattern_add_color_stop_rgba(pattern, 0, top.r, top.g, top.b, top.a);
    cairo_pattern_add_color_stop_rgba(pattern, 1, bottom.r, bottom.g, bottom.b, bottom.a);
    cairo_set_source(**this, pattern);
    finish(**this, keep);
    cairo_pattern_destroy(pattern);
}

void Brush::fillAround(double x, double y, double radius, const Paint& in, const Paint& out) const
{
    cairo_pattern_t* pattern = cairo_pattern_create_radial(x, y, 0, x, y, radius);
    cairo_pattern_add_color_stop_rgba(pattern, 0, in.r, in.g, in.b, in.a);
    cairo_pattern_add_color_stop_rgba(pattern, 1, out.r, out.g, out.b, out.a);
    cairo_set_source(**this, pattern);
    cairo_fill(**this);
    cairo_pattern_destroy(pattern);
}

void Brush::stroke(const Paint& paint, double width, bool keep) const
{
    cairo_set_source_rgba(**this, paint.r, paint.g, paint.b, paint.a);
    cairo_set_line_width(**this, width);
    keep ? cairo_stroke_preserve(**this) : cairo_stroke(**this);
}

void Brush::glow(double x, double y, double rx, double ry, const Paint& paint) const
{
    if (rx <= 0 || ry <= 0) return;
    cairo_save(**this);
    cairo_translate(**this, x, y);
    cairo_scale(**this, rx, ry);
    circle(0, 0, 1);
    fillAround(0, 0, 1, paint, paint.clear(0));
    cairo_restore(**this);
}

void Brush::grain(const Box& box, const Paint& paint, int strokes, unsigned seed) const
{
    std::minstd_rand random(seed + 1);
    const auto any = [&](double from, double to) { return from + (to - from) * (random() % 10000) / 10000.; };
    for (int i = 0; i < strokes; ++i) {
        const double y = any(box.y, box.y + box.h), x = any(box.x - box.w / 4, box.x + box.w), length = any(0.2, 0.8) * box.w;
        cairo_move_to(**this, x, y);
        cairo_curve_to(**this, x + length / 3, y + any(-1.5, 1.5), x + length * 2 / 3, y + any(-1.5, 1.5), x + length, y);
        stroke(paint.clear(paint.a * any(0.2, 1)), any(0.3, 1.1));
    }
}

void Brush::specks(const Box& box, const Paint& paint, int count, unsigned seed) const
{
    std::minstd_rand random(seed + 1);
    const auto any = [&](double from, double to) { return from + (to - from) * (random() % 10000) / 10000.; };
    for (int i = 0; i < count; ++i) {
        const double radius = any(0.02, 0.2) * std::min(box.w, box.h) + 1;
        glow(any(box.x, box.x + box.w), any(box.y, box.y + box.h), radius * any(0.7, 2), radius,
             paint.clear(paint.a * any(0.2, 1)));
    }
}

static std::mutex oneAtATime;

Letters::Letters(cairo_t* context, double size) : lock_(oneAtATime)
{
    static const Face font;
    cairo_set_font_face(context, font.cairo);
    cairo_set_font_size(context, size);
}

double Brush::letters(std::string_view text, double x, double y, double size, const Paint& top, const Paint& bottom,
                      const Paint& edge, double edgeWidth) const
{
    const std::string line(text);
    cairo_text_extents_t extents;
    {
        const Letters font(**this, size);
        cairo_text_extents(**this, line.c_str(), &extents);
        cairo_new_path(**this);
        cairo_move_to(**this, x - extents.width / 2 - extents.x_bearing, y - extents.height / 2 - extents.y_bearing);
        cairo_text_path(**this, line.c_str());
    }
    if (edgeWidth > 0) stroke(edge, edgeWidth * 2, true);
    fillDown(top, bottom, true);
    stroke(Paint::mix(top, bottom, 0.5), size / 40);  // a little bolder: thin strokes drown in an edge
    return extents.x_advance;
}

Placed::Placed(const Brush& brush, double x, double y, double scaleX, double scaleY, double degrees) : context_(*brush)
{
    cairo_save(context_);
    cairo_translate(context_, x, y);
    cairo_rotate(context_, degrees * M_PI / 180);
    cairo_scale(context_, scaleX, scaleY ? scaleY : scaleX);
}

}  // namespace tools
