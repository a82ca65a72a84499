#include "partner/NewsCard.h"

#include "Components/pictures/figures.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kClose = 11067;
}  // namespace

NewsCard::NewsCard(const std::string& headline)
{
    useSheet("girl02");
    setOrigin(director().center() - kSize.center());
    box({{0, 0}, kSize}, "fightPanelBg");
    put({50, 80}, blinkingFigure("girl02"));
    put({kMiddle, kSize.height - 32}, createBMFontWith(headline, "Fonts/contentFnt_1.fnt"));
    button({kSize.width / 2, -20}, text(kClose), [this] { close(); }, {.style = ButtonStyle::quit});
}

}  // namespace zav
