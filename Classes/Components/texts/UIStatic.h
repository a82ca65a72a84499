#pragma once
// A line of text placed by its lower left corner.
#include "Components/texts/ShaderLabelFX.h"
#include "core/text/WideText.h"

namespace zav {

class UIStatic : public ShaderLabelFX {
public:
    UIStatic(std::string text, float fontSize, engine::Color color = engine::kWhite)
        : ShaderLabelFX(std::move(text), fontSize, color)
    {
        setAnchor({0, 0});
    }
    UIStatic(const std::wstring& text, float fontSize, engine::Color color = engine::kWhite)
        : UIStatic(WStr2Str(text), fontSize, color)
    {
    }
    void SetText(std::string text) { setString(std::move(text)); }
    void SetText(const std::wstring& text) { setString(WStr2Str(text)); }
    void SetColor(engine::Color color) { setColor(color); }
    void SetFontSize(float size) { setFontSize(size); }
};

}  // namespace zav
