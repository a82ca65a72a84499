#pragma once
// Chooses a colour: the hue on a ring, its strength and brightness in the square inside. It takes every touch that no button
// takes, and goes after one that ends beside it. Its place is its middle.
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"

#include <functional>

namespace zav {

struct Hsv {
    float hue = 0, saturation = 0, value = 0;  // each from 0 to 1
    static Hsv of(engine::Color color);
    engine::Color color() const;
};

class ColorPicker : public engine::TouchNode {
public:
    ColorPicker(engine::Color color, std::function<void(engine::Color)> onChange);

    bool touchBegan(const engine::Touch&) override;
    void touchMoved(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;

private:
    enum class Held { nothing, ring, square };
    engine::Point fromMiddle(const engine::Touch& touch) const { return fromWorld(touch.position) - size().center(); }
    void showColor();

    const std::function<void(engine::Color)> onChange_;
    Hsv chosen_;
    Held held_ = Held::nothing;
    engine::Node *square_, *ringMark_, *squareMark_;
};

}  // namespace zav
