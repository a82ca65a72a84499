#pragma once
// A text that looks like a link.
#include "Components/texts/ShaderLabelFX.h"

namespace zav {

class UnderlineLabel : public ShaderLabelFX {
public:
    using ShaderLabelFX::ShaderLabelFX;

protected:
    void draw(engine::Renderer&) override;
};

}  // namespace zav
