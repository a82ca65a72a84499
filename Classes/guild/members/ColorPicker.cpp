#include "guild/members/ColorPicker.h"

#include "engine/draw/Shapes.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace zav {

using namespace engine;

namespace {

constexpr float kRadius = 68, kRingOutside = 64, kRingInside = 48, kSquare = 62, kReach = 10;  // points
constexpr float kFullTurn = 2 * std::numbers::pi_v<float>;
constexpr int kPriority = -1;

float lengthOf(Point p) { return std::hypot(p.x, p.y); }
float hueAt(Point p) { return std::fmod(std::atan2(p.y, p.x) / kFullTurn + 1, 1.f); }
float unit(float value) { return std::clamp(value, 0.f, 1.f); }

struct Pixel {
    float red, green, blue, alpha;  // from 0 to 1, the colours multiplied by alpha
};

// A square picture; `paint` gets each pixel's place in points from the middle.
template <class Paint>
Ref<Sprite> painted(float side, Paint paint)
{
    const int pixels = int(side * 2);
    Image image{.width = pixels, .height = pixels};
    for (int row = 0; row < pixels; ++row)
        for (int column = 0; column < pixels; ++column) {
            const Pixel pixel = paint(Point{(float(column) + 0.5f - side) / 2, (side - float(row) - 0.5f) / 2});
            for (const float channel : {pixel.red, pixel.green, pixel.blue, pixel.alpha})
                image.pixels += char(int(channel * 255));
        }
    return make<Sprite>(make<Texture>(std::move(image)));
}

Pixel ringOnPlate(Point at)
{
    constexpr float kPlate = 0.1f;  // its grey
    const float radius = lengthOf(at), plate = unit(2 * (kRadius - radius));
    const float ring = unit(2 * std::min(kRingOutside - radius, radius - kRingInside));
    const Color hue = ring > 0 ? Hsv{hueAt(at), 1, 1}.color() : kBlack;
    const auto mixed = [=](uint8_t channel) { return plate * std::lerp(kPlate, float(channel) / 255, ring); };
    return {mixed(hue.r), mixed(hue.g), mixed(hue.b), plate};
}

// Over the pure hue: white towards the left, black towards the bottom.
Pixel shade(Point at)
{
    const float saturation = at.x / kSquare + 0.5f, value = at.y / kSquare + 0.5f, grey = value * (1 - saturation);
    return {grey, grey, grey, 1 - value * saturation};
}

Ref<Shapes> mark()
{
    auto frame = make<Shapes>();
    frame->rect({-4.5f, -4.5f, 9, 9}, kBlack, 3);
    frame->rect({-3.5f, -3.5f, 7, 7}, kWhite, 1);
    return frame;
}

}  // namespace

Hsv Hsv::of(Color color)
{
    const float r = color.r, g = color.g, b = color.b, most = std::max({r, g, b}), range = most - std::min({r, g, b});
    if (range == 0) return {0, 0, most / 255};
    const float sixths = most == r ? (g - b) / range : most == g ? 2 + (b - r) / range : 4 + (r - g) / range;
    return {std::fmod(sixths / 6 + 1, 1.f), range / most, most / 255};
}

Color Hsv::color() const
{
    const auto channel = [this](float shift) {
        const float sixths = std::fmod(shift + hue * 6, 6.f);
        return uint8_t(std::lround(255 * value * (1 - saturation * unit(std::min(sixths, 4 - sixths)))));
    };
    return {channel(5), channel(3), channel(1)};
}

ColorPicker::ColorPicker(Color color, std::function<void(Color)> onChange)
    : onChange_(std::move(onChange)), chosen_(Hsv::of(color))
{
    setSize({2 * kRadius, 2 * kRadius});
    setAnchor({0.5f, 0.5f});
    const Point middle = size().center();
    const Size square{kSquare, kSquare};
    add(painted(2 * kRadius, ringOnPlate), middle);
    square_ = add(make<ColorLayer>(kWhite, 255, square), middle - square.center());
    add(painted(kSquare, shade), middle);
    ringMark_ = add(mark());
    squareMark_ = add(mark());
    showColor();
    takeTouches(kPriority);
}

void ColorPicker::showColor()
{
    const float angle = chosen_.hue * kFullTurn, radius = (kRingInside + kRingOutside) / 2;
    square_->setColor(Hsv{chosen_.hue, 1, 1}.color());
    ringMark_->setPosition(size().center() + Point{radius * std::cos(angle), radius * std::sin(angle)});
    squareMark_->setPosition(square_->position() + Point{chosen_.saturation * kSquare, chosen_.value * kSquare});
}

bool ColorPicker::touchBegan(const Touch& touch)
{
    const float radius = lengthOf(fromMiddle(touch));
    held_ = radius > kRadius ? Held::nothing : radius >= kRingInside ? Held::ring : Held::square;
    touchMoved(touch);
    return true;
}

void ColorPicker::touchMoved(const Touch& touch)
{
    if (held_ == Held::nothing) return;
    const Point at = fromMiddle(touch);
    if (held_ == Held::ring)
        chosen_.hue = hueAt(at);
    else
        chosen_ = {chosen_.hue, unit(at.x / kSquare + 0.5f), unit(at.y / kSquare + 0.5f)};
    showColor();
    onChange_(chosen_.color());
}

void ColorPicker::touchEnded(const Touch& touch)
{
    if (held_ == Held::nothing && lengthOf(fromMiddle(touch)) > kRadius + kReach) removeSelf();
}

}  // namespace zav
