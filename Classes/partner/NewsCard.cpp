#include "partner/NewsCard.h"

#include "Components/pictures/figures.h"
#include "core/text/commonTexts.h"

namespace zav {

using namespace engine;

namespace {
constexpr FrameLook kLook{.panel = "fightPanelBg", .sheet = "EsoOpenGuide"};
}  // namespace

NewsCard::NewsCard(const std::string& headline) : WindowFrame(kSize, "", kLook)
{
    useSheet("girl02");
    put({66, 102}, blinkingFigure("girl02"));
    put({kMiddle, kSize.height - 32}, createBMFontWith(headline, "Fonts/contentFnt_1.fnt"));
    button({kSize.width - 46, 24}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
}

}  // namespace zav
