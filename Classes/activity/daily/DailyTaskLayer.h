#pragma once
// The hub's page of daily tasks. Each task done earns liveness, and liveness opens twelve boxes, one after the other; three of
// them show at a time.
#include "activity/helper/HelperLayer.h"

namespace zav {

class DailyTaskLayer : public HelperPage {
public:
    DailyTaskLayer();
    bool touchBegan(const engine::Touch&) override;

private:
    void addTasks(float y, bool areOpen);
    void addClaimButton();
    void showBoxes();
    void ShowTipsView(int boxId);

    Form* boxes_;
    engine::Weak<engine::Node> tip_;
};

}  // namespace zav
