#pragma once
// A tip that the next touch removes, wherever it lands; that touch goes on to what lies there. Its owner places it; one that
// places itself on the screen is a HangingTip.
#include "Components/windows/Form.h"

namespace zav {

class PassingTip : public Form {
public:
    bool touchBegan(const engine::Touch&) override;

protected:
    explicit PassingTip(int priority = UIButton3::kPriority - 1);  // lies over all else in its parent
    void addRule(float y);                                         // across it
    void addBackground();                                          // once it has its size
};

}  // namespace zav
