#pragma once
// A card on which the guide brings good news. It lies in the middle of the screen, and nothing behind it reacts. Places count
// from its lower left corner; the guide stands on the left, the news around kMiddle.
#include "Components/windows/WindowFrame.h"
#include "core/ui/Aside.h"

namespace zav {

class NewsCard : public WindowFrame, public Aside {
public:
    void close() override { removeSelf(); }

protected:
    static constexpr engine::Size kSize{410, 220};
    static constexpr float kMiddle = 245;

    explicit NewsCard(const std::string& headline);  // a layout text
};

}  // namespace zav
