#pragma once
// A reward's picture that calls its owner on a tap. Its place is its middle.
#include "Components/buttons/LayerMenu.h"
#include "core/Feature.h"

namespace zav {

// The large picture of money and points; "" of anything else.
std::string_view iconOfMoney(RewardType type);

class UIRewardIcon : public engine::Node {
public:
    using Tap = engine::MenuItem::Tap;
    // Without its frame it can still be tapped. Money, points and goods show; partners and other pictures do not.
    UIRewardIcon(RewardType type, uint32_t value, Tap onTap, bool withFrame = true);
};

}  // namespace zav
