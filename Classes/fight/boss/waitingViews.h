#pragma once
// What stands in the middle of a boss's map while the hero may not attack. Each goes by itself when its time is up.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

namespace zav {

// Until the fight begins.
class LeftTimeCountDownView : public Form {
public:
    LeftTimeCountDownView();
};

// Until he is on his feet again, with two ways to pay for it.
class FightResultTip : public LiveWindow<FightResultTip, TouchPanel> {
public:
    FightResultTip();
    void touchEnded(const engine::Touch&) override;

private:
    UIButton3* addOffer(float x, int caption, const std::string& terms, int description, UIButton3::Tap onTap);

    UIButton3* rebirth_;
};

}  // namespace zav
