#include "map/guide/BackPlane.h"

#include "Components/pictures/playFrames.h"
#include "Components/texts/UnderlineLabel.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTouchToGoOn = 12363;
constexpr Size kPaper{196, 168};
constexpr float kMargin = 6, kSecondsPerFrame = 1 / 32.f;
constexpr Point kBody{-50, -21};
}  // namespace

BackPlane::BackPlane(Side side) : Form(kSize)
{
    useSheet("girl01");
    setAnchor({0, 0});
    const bool isRight = side == Side::right;
    box({{0, 0}, kSize}, "fightPanelBg");
    box({{isRight ? kMargin : kSize.width - kMargin - kPaper.width, kMargin}, kPaper}, "girl01_paper");

    const Point place{isRight ? kSize.width - kBody.x : kBody.x, kBody.y};
    Sprite *body = picture(place, "girl01_body"), *eyes = put(place, make<Sprite>());
    playForever(eyes, SpriteFrameManager::getFightFrames("girl01_eye"), kSecondsPerFrame);
    for (Sprite* part : {body, eyes}) {
        part->setAnchor({isRight ? 1.f : 0.f, 0});
        part->setFlipX(isRight);
    }
}

Ref<Node> closingHint()
{
    auto hint = make<UnderlineLabel>(text(kTouchToGoOn), 8, getLabelColorByType(7));
    hint->setShadow(false);
    return hint;
}

}  // namespace zav
