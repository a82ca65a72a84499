#pragma once
// The last question before a robbery: who the target is and what it would bring; with a shadow, or alone. It goes when the
// battle begins, or when the target has left the hall.
#include "Components/questions/SubmitTipWindow.h"
#include "core/ui/LiveWindow.h"

namespace zav {

struct PlayerConvoy;

class ConvoyRobbedTipsShow : public LiveWindow<ConvoyRobbedTipsShow, TipWindow> {
public:
    explicit ConvoyRobbedTipsShow(const PlayerConvoy& target);

private:
    void callAnotherOneHandler();
    void onlyOneHandler();

    const uint64_t targetId_;
};

}  // namespace zav
