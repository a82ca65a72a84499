#pragma once
// The main window of the rebirth copies: a strip of chapters, or the groups of one, ten to a page. Below them the stars and
// their reward. RebornController::openMainView() opens it.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "fight/rebirth/rebirthParts.h"

namespace zav {

class RebirthView : public LiveWindow<RebirthView, UIWindow2> {
public:
    RebirthView();

private:
    void addStarReward();
    void chapterChangeHandler();
    void groupsChangeHandler();
    engine::Widget& emptyStrip();
    UIButton3::Tap unlessLocked(std::function<void()> act);

    ProtocolRebirthNumInfo stars_;
    bool showsGroups_ = false;
    engine::Node* cards_ = nullptr;  // what fills the strip
    Throttle tapping_;
};

}  // namespace zav
