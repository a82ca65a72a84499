#pragma once
// The training ground's window: its five guardians, of whom the marked one waits for the hero, and the oil.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class TrainingMainLayer : public LiveWindow<TrainingMainLayer, UIWindow2> {
public:
    inline static bool isNeedGuide = false;

    TrainingMainLayer();  // asks the server; the ground is drawn when it has answered

private:
    void addTopBar();
    void addShortcuts();
    void SetDisplay();
    void addGuardians();
    void addBottomBar();
    void buyOil();

    Form* ground_ = nullptr;
};

}  // namespace zav
