#include "Components/questions/PayCheckBox.h"

namespace zav {

PayCheckBox::PayCheckBox(const std::string& prompt, const std::string& submit, const std::string& cancel)
    : WindowFrame({150, 100}, "", {.panel = "tipPanelBg", .darkness = 0})
{
    constexpr float kMargin = 5;
    const float top = label(panel_.center(), prompt, {.anchor = kCentred, .widest = 140})->bounds().bottom() - kMargin;
    button({kMargin, top}, submit, [this] { close(); })->setAnchor({0, 1});
    button({panel_.width - kMargin, top}, cancel, [this] { close(); })->setAnchor({1, 1});
}

}  // namespace zav
