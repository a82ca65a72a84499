#include "Components/texts/ShaderLabelFX.h"

using namespace engine;

namespace zav {

ShaderLabelFX::ShaderLabelFX(std::string text, float fontSize, Color color) : Label(std::move(text), fontSize)
{
    setColor(color);
    setShadow(true);
}

void ShaderLabelFX::setStringSize(Size box, Align align, VAlign vertical)
{
    setBox(box);
    setAlign(align, vertical);
}

void ShaderLabelFX::setShadow(bool on) { setShadow({0, -0.5f}, kBlack, on ? 204 : 0, 1); }

}  // namespace zav
