#pragma once
// The reel of the forbidden art with its eight positions. Each of its animations ends by asking the server how things stand.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "sidegame/forbidden/ForbiddanceData.h"

namespace zav {

class ForbiddanceMainLayer : public LiveWindow<ForbiddanceMainLayer, UIWindow2> {
public:
    ForbiddanceMainLayer();

private:
    void addBloodBar();
    void update();
    void addSlot(int number);
    void updateCD();
    void askAgain();
    bool isBusy() const;

    void tapSlot(int number);
    void choosePlanting(int number);  // 0: all that are free
    void buyBloodPill();
    void buyPosition();
    void clearCooldown(int number, unsigned secondsLeft);

    void playSmoke(int number, std::function<void()> then);
    void playPlantAnimation(const std::vector<YINGWEI_INFO>& planted);
    void playGainAnimation(const SealHarvest& harvest);

    Form* slots_ = nullptr;
    bool isOutdated_ = false;  // the server has changed what the slots show
    bool askedAfterCooldown_ = false;
};

}  // namespace zav
