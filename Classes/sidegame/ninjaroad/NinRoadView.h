#pragma once
// What lies over the ninja road's map: its best three, the hero's figures, the link to the rules, and the die.
#include "Components/windows/Form.h"
#include "core/data/RewardVO.h"

namespace zav {

class NinRoadView : public Form {
public:
    NinRoadView();
    void showDice(int points, std::function<void()> then);
    void playJump(int steps);  // below 0: back
    void showReward(std::vector<RewardVO> rewards);

private:
    void addRanking(engine::Point corner);
    void addFigures(engine::Point top);
};

}  // namespace zav
