#include "map/guide/BackPlane.h"

#include "Components/pictures/figures.h"
#include "Components/texts/UnderlineLabel.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTouchToGoOn = 12363;
constexpr float kBlinkFrameSeconds = 1 / 32.f;
constexpr Point kBody{-50, -21};
}  // namespace

BackPlane::BackPlane(Side side) : Form(kSize)
{
    useSheet("girl01");
    setAnchor({0, 0});
    const bool isRight = side == Side::right;
    box({{0, 0}, kSize}, "fightPanelBg");

    Node* guide = put({isRight ? kSize.width - kBody.x : kBody.x, kBody.y}, blinkingFigure("girl01", kBlinkFrameSeconds));
    guide->setAnchor({0, 0});
    guide->setScale(isRight ? -1 : 1, 1);
}

Ref<Node> closingHint()
{
    auto hint = make<UnderlineLabel>(text(kTouchToGoOn), 8, getLabelColorByType(kRedText));
    hint->setShadow(false);
    return hint;
}

}  // namespace zav
