#pragma once
// A layer that takes touches at a priority of its own. One that claims its own rectangle and swallows also covers it: nothing
// under it is asked there (engine/scene/Touch.h). One that claims everything covers only when it says so:
//
//     MallLayer::MallLayer() : TouchPanel(0) { setCovers(Covers::screen); countAsWindow(); ... }
//
// The controls inside a panel that covers work at any priority. Any other hands touches to those it was told about.
#include "Components/windows/Form.h"

#include <vector>

namespace zav {

class TouchPanel : public Form {
public:
    enum class Claims { everything, ownRect, nothing };  // beyond what its controls take
    explicit TouchPanel(int priority, Claims claims = Claims::everything, bool swallow = true);

    bool AddTouchControl(engine::TouchNode* control);  // false when it is there already. A panel that covers drives it alone

    bool touchBegan(const engine::Touch&) override;
    void touchMoved(const engine::Touch&) override;
    void touchEnded(const engine::Touch&) override;
    void touchCancelled(const engine::Touch&) override;

protected:
    void endNow(const engine::Touch& touch, engine::TouchNode* control);  // for this control alone, if it took the touch

private:
    using Control = engine::Weak<engine::TouchNode>;
    struct Taken {
        int touch;
        Control control;
    };
    std::vector<Control> takersOf(const engine::Touch& touch) const;
    std::vector<Control> letGo(const engine::Touch& touch);

    Claims claims_;
    std::vector<Control> controls_;
    std::vector<Taken> taken_;
};

// The base of the small modal pop-ups: nothing behind them reacts. It draws nothing itself.
class UIPopupWindow : public TouchPanel {
public:
    explicit UIPopupWindow(int priority = -129) : TouchPanel(priority) { setCovers(engine::Covers::screen); }
};

}  // namespace zav
