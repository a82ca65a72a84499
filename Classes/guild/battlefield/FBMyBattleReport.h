#pragma once
// The fights of the hero's guild: above at the hold that it defends, below at the one that it attacks.
#include "core/ui/LiveWindow.h"
#include "guild/war/pieces.h"

namespace zav {

class FBMyBattleReport : public LiveWindow<FBMyBattleReport, WarWindow> {
public:
    FBMyBattleReport();
};

}  // namespace zav
