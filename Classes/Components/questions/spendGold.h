#pragma once
// What every action that costs gold goes through: the question (unless the player has ticked "don't ask again"), the check of
// the money, then what the feature registered for it as `confirmed`.
//
//     spendGold(AlertGoldType::buyVigour, {price, gained, left}, this);
#include "core/AlertGoldType.h"
#include "engine/base/Geometry.h"

namespace engine {
class Node;
}

namespace zav {

// The colour is that of an item's name in the question.
void spendGold(AlertGoldType type, const AlertParameters& parameters, engine::Node* parent = nullptr,
               engine::Color itemColor = engine::kWhite);

// What OK does, or the player who is not asked. What he cannot pay ends in a toast.
void carryOut(AlertGoldType type, const AlertParameters& parameters, bool wasAsked);

bool checkPlayerVip(int level);  // false, with a toast, when the hero's VIP level is lower

}  // namespace zav
