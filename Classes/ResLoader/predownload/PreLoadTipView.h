#pragma once
// Asks before the art of later levels is fetched over a mobile network.
#include "Components/questions/SubmitTipWindow.h"

namespace zav {

class PreLoadTipView : public TipWindow {
public:
    PreLoadTipView();
};

}  // namespace zav
