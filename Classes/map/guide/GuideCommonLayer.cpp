#include "map/guide/GuideCommonLayer.h"

#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "map/guide/BackPlane.h"
#include "map/guide/GuideLayer.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr float kReadingSeconds = 3, kMoveSeconds = 0.3f;
const Rect kWords{150, 100, 170, 66};  // above the closing hint, wherever she stands
constexpr Point kRise{0, 100};
}  // namespace

GuideCommonLayer::GuideCommonLayer(const std::string& text, Stands stands)
{
    takeTouches(kTalkPriority);
    setSize(BackPlane::kSize);
    add(make<BackPlane>())
        ->label({kWords.left(), kWords.top()}, text,
                {.color = BackPlane::kInk,
                 .fontSize = 12,
                 .anchor = {0, 1},
                 .wrapsAt = kWords.size.width,
                 .highest = kWords.size.height})
        ->setShadow(false);
    after(this, kReadingSeconds, "read", [this] { becomeClosable(); });

    setPosition(director().center() - size().center());
    if (stands == Stands::inTheMiddle) return;
    setPosition(Point{position().x, -size().width / 4} - kRise);
    run(moveBy(kMoveSeconds, kRise));
}

void GuideCommonLayer::showBlackBg()
{
    takesAll_ = true;
    const Size screen = director().size();  // three times as high, since she moves
    add(make<ColorLayer>(kBlack, 180, Size{screen.width, 3 * screen.height}), {-position().x, -screen.height}, -1);
}

void GuideCommonLayer::becomeClosable()
{
    isClosable_ = true;
    add(closingHint(), {kWords.center().x, std::max(22.f, 9 - position().y)});  // on the screen, wherever she stands
}

bool GuideCommonLayer::touchBegan(const Touch& touch)
{
    const float y = fromWorld(touch.position).y;
    if (!takesAll_ && (y < 0 || y > size().height)) return false;
    if (isClosable_) playMoveOut();
    return true;
}

void GuideCommonLayer::playMoveOut()
{
    ignoreTouches();
    run(sequence(moveBy(kMoveSeconds, {0, -50}), vanish()));
    if (whenClosed) whenClosed();
}

}  // namespace zav
