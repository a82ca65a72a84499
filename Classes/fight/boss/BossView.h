#pragma once
// What lies over a boss's map: his head and hit points, the hero's inspire level, the ranking, and what an attack has brought.
// It follows the controller's data by itself.
#include "Components/windows/Form.h"

namespace zav {

struct PSVRBossFightTip;

class BossView : public Form {
public:
    BossView();

    engine::Node& popUps() { return *popUps_; }  // holds the small windows, which go with the display
    void showRewardTip(const PSVRBossFightTip& gains, const std::string& itemWon);

private:
    engine::Node* popUps_;
};

std::string inspireBonusText();  // of the hero's level

}  // namespace zav
