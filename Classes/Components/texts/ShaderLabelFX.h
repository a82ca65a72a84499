#pragma once
// The text label of the whole game: a soft shadow half a point below, lines from the upper left.
#include "engine/draw/Label.h"

namespace zav {

class ShaderLabelFX : public engine::Label {
public:
    explicit ShaderLabelFX(std::string text = "", float fontSize = 10, engine::Color color = engine::kWhite);

    void setString(std::string text) { setText(std::move(text)); }
    // The box that the text wraps in; with height 0 it grows.
    void setStringSize(engine::Size box, engine::Align align = engine::Align::left,
                       engine::VAlign vertical = engine::VAlign::top);
    void setShadow(bool on);
    using engine::Label::setShadow;
    engine::Color getLabelColor() const { return engine::kWhite; }  // of the letters as such, which setColor() tints
};

}  // namespace zav
