#pragma once
// The guide says something that the player should read: for three seconds no touch sends her away.
#include "engine/scene/Touch.h"

#include <functional>
#include <string>

namespace zav {

class GuideCommonLayer : public engine::TouchNode {
public:
    enum class Stands { inTheMiddle, atLowerEdge };
    GuideCommonLayer(const std::string& text, Stands stands);

    void showBlackBg();                           // hides the screen behind her, which then takes no touch
    void setButtonTouch() { takesAll_ = false; }  // only the strip of the screen beside her words is hers
    std::function<void()> whenClosed;             // by the player

    bool touchBegan(const engine::Touch& touch) override;

private:
    void becomeClosable();
    void playMoveOut();

    bool takesAll_ = true, isClosable_ = false;
};

}  // namespace zav
