#include "Components/texts/floatText.h"

#include "Components/texts/ShaderLabelFX.h"

namespace zav {

using namespace engine;

Node* floatText(Node& parent, Point at, const std::string& text, const FloatLook& look)
{
    auto* label = parent.add(make<ShaderLabelFX>(text, look.fontSize, look.color), at, 255);
    label->setAnchor({0.5f, 0.5f});
    label->setOutline(look.outline);
    label->run(sequence(moveBy(look.seconds, {0, look.rises}), vanish()));
    if (look.fades) label->run(fadeOut(look.seconds));
    return label;
}

}  // namespace zav
