#pragma once
// The demon is sealed: what the hero has earned. It goes with a touch, or by itself after a few seconds.
#include "Components/windows/WindowFrame.h"

namespace zav {

class GolemReward : public WindowFrame {
public:
    explicit GolemReward(bool isRewarded);

    bool touchBegan(const engine::Touch&) override;

private:
    void removePop();

    int secondsLeft_ = 3;
};

}  // namespace zav
