#pragma once
// A text that rises from a point and is gone.
//
//     floatText(*this, cell->position(), text(kSoldFor, price), {.color = kGreen, .fontSize = 12});
#include "engine/scene/Node.h"

#include <string>

namespace zav {

struct FloatLook {
    engine::Color color = engine::kWhite;
    float fontSize = 10;
    float rises = 50, seconds = 2;
    bool fades = true;
    float outline = 0;  // points; for one that rises over pictures
};

// Centred on the point, which is in the parent's own space; over all else in there.
engine::Node* floatText(engine::Node& parent, engine::Point at, const std::string& text, const FloatLook& look = {});

}  // namespace zav
