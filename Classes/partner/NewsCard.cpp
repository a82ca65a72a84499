#include "partner/NewsCard.h"

#include "Components/pictures/playFrames.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kClose = 11067;
constexpr float kSecondsPerFrame = 0.0625f;
}  // namespace

NewsCard::NewsCard(const std::string& headline)
{
    useSheet("girl02");
    setOrigin(director().center() - kSize.center());
    box({{0, 0}, kSize}, "fightPanelBg");
    Sprite* guide = picture({50, 80}, "girl02_body");
    Sprite* eyes = put(guide->position(), make<Sprite>());
    playForever(eyes, SpriteFrameManager::getFightFrames("girl02_eye"), kSecondsPerFrame);
    put({kMiddle, kSize.height - 32}, createBMFontWith(headline, "Fonts/contentFnt_1.fnt"));
    button({kSize.width / 2, -20}, text(kClose), [this] { close(); }, {.style = ButtonStyle::quit});
}

}  // namespace zav
