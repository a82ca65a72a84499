#pragma once
// The coming battles with what is staked on each side. The player bets on one side of each, or watches it.
#include "core/ui/LiveWindow.h"
#include "guild/war/pieces.h"

namespace zav {

class FamilyHoldBetLayer : public LiveWindow<FamilyHoldBetLayer, WarWindow> {
public:
    FamilyHoldBetLayer();
};

}  // namespace zav
