#pragma once
// The choice among the three stakes of the hero's level, for one side of a battle.
#include "core/ui/LiveWindow.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

namespace zav {

std::string stakeText(uint32_t silver);

class FamilyHoldBetChooseLayer : public LiveWindow<FamilyHoldBetChooseLayer, WarWindow> {
public:
    FamilyHoldBetChooseLayer(uint32_t holdId, BetSide side, const std::string& family);

private:
    bool checkMoneyIsEnough() const;  // for any of them
    void drawStakes(Form& part);

    const FamilyBattle_Bets* tier_ = nullptr;  // null: his level has none
    uint8_t chosen_ = 0;
};

}  // namespace zav
