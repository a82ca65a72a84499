#pragma once
// A tip that hangs from a point of the world, under whichever parent, and stays on the screen. The next touch closes it and
// goes on to what lies there, be that a button. One with buttons of its own is closed from outside only.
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
    explicit HangingTip(ClosedFrom closedFrom = ClosedFrom::anywhere);

private:
    void place();

    const ClosedFrom closedFrom_;
    engine::Point upperLeft_;
};

}  // namespace zav
