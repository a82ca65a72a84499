#pragma once
// The map of the war: seven strongholds, the phase and its countdown. What a touch on a hold does depends on the phase.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class FBStrongHoldLayer : public LiveWindow<FBStrongHoldLayer, TouchPanel> {
public:
    FBStrongHoldLayer();

private:
    void addTitleBar(engine::Point middle);
    void addPhaseBar(engine::Point middle);
    void addButtons(float y);
};

}  // namespace zav
