#pragma once
// The advisor's window: the player's fighting capacity, his rank from S to D, and a cell for each system of growth. It shows
// the analysis that FCapacityController had when it opened.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class FightingCapacityLayer : public LiveWindow<FightingCapacityLayer, UIPopupWindow> {
public:
    FightingCapacityLayer();

private:
    void showCapacity(uint32_t capacity);
    void showRank();
    void showSystems();
};

}  // namespace zav
