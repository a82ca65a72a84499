#pragma once
// A picture of which only a part shows, growing from one end. With a track and "50/200" on it: UIProgressCtrl.
//
//     bar_ = put({240, 30}, make<FillBar>(getUISpriteFrame("fbFightBG2"), FillBar::fromRight));
//     bar_->setPercent(75, 0.1f);
#include "engine/draw/Sprite.h"

namespace zav {

class FillBar : public engine::Sprite {  // empty at first
public:
    enum Start { fromLeft, fromRight, fromBelow };
    explicit FillBar(engine::Ref<engine::SpriteFrame> frame, Start start = fromLeft);

    void setPercent(float percent, float seconds = 0);  // kept within 0 to 100; what is no number counts as 0
    float percent() const { return percent_; }          // that shows now

private:
    void show(float percent);

    const Start start_;
    float percent_ = 0;
};

}  // namespace zav
