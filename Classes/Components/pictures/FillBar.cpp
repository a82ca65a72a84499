#include "Components/pictures/FillBar.h"

#include <algorithm>
#include <cmath>

namespace zav {

using namespace engine;

static constexpr int kFilling = 0xf111;  // the action's tag

FillBar::FillBar(Ref<SpriteFrame> frame, Start start) : Sprite(std::move(frame)), start_(start) { show(0); }

void FillBar::setPercent(float percent, float seconds)
{
    const float to = percent > 0 ? std::min(percent, 100.f) : 0;
    stopAction(kFilling);
    if (seconds <= 0) return show(to);
    run(progress(seconds, [this, from = percent_, to](float part) { show(std::lerp(from, to, part)); }))->setTag(kFilling);
}

void FillBar::show(float percent)
{
    percent_ = percent;
    Rect shown{{}, size()};
    (start_ == fromBelow ? shown.size.height : shown.size.width) *= percent / 100;
    if (start_ == fromRight) shown.origin.x = size().width - shown.size.width;
    setClip(shown);
}

}  // namespace zav
