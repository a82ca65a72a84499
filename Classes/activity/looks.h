#pragma once
// What the windows of the activities share in how they look and how they call rewards.
#include "Components/windows/Form.h"
#include "core/data/RewardVO.h"

namespace zav {

struct ActRewardTpl;

inline constexpr int kClaim = 2057, kClaimed = 2058, kGoRecharge = 12344;  // captions of their buttons

RewardVO rewardOf(const ActRewardTpl& row);
std::string nameOf(const RewardVO& reward);  // as its table has it; "" when none knows it
std::string amountName(RewardType type);     // of money and points, from the language table; "" for things

// Black on paper, with a light shade.
ShaderLabelFX* inkLabel(Form& form, Form::Place place, const std::string& text, TextLook look = {});

// What was claimed rises over a button: the later ones from lower down, and more slowly.
void floatRewards(engine::Node& parent, engine::Point button, const std::vector<std::string>& texts);

}  // namespace zav
