#pragma once
// A tip that hangs from a point of the world, under whichever parent, and stays on the screen. A touch outside closes it and
// goes on to what lies there, be that a button.
#include "Components/windows/Form.h"

namespace zav {

class HangingTip : public Form {
public:
    void hangFrom(engine::Point world);  // by its upper left corner; before or after it is added
    void close() { removeSelf(); }

    void onEnter() override;
    bool touchBegan(const engine::Touch&) override;

protected:
    enum class ClosedFrom { outside, anywhere };
    explicit HangingTip(ClosedFrom closedFrom = ClosedFrom::outside);

private:
    void place();

    const ClosedFrom closedFrom_;
    engine::Point upperLeft_;
};

}  // namespace zav
