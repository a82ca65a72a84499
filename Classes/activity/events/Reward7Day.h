#pragma once
// The rewards of the first seven days: the player turns to a day, reads what it brings, and claims it when it has come. What
// he has claimed stands in the hero's record.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class Reward7Effect;

class Reward7Day : public LiveWindow<Reward7Day, UIPopupWindow> {
public:
    Reward7Day();

private:
    bool mayClaim() const;
    void dayChangeHandler(int day);
    void rewardClickHandler();
    void rewardHandler(int day);

    Reward7Effect* carousel_;
    bool wasRefused_ = false;  // until the carousel turns
};

}  // namespace zav
