#pragma once
// The numbers of a battle, in the digits of "UI/fightNum". Each leaves its parent when it is over.
#include "engine/scene/Node.h"

#include <functional>

namespace zav {

// Red for a loss, green for a gain: it leaps from its place to the ground before the fighter's feet.
engine::Ref<engine::Node> flyingNumber(int change, bool toTheLeft, std::function<void()> landed);

// What a turn has taken altogether. It slides in at the top, on the side of those who were hit.
engine::Ref<engine::Node> totalDamage(int64_t loss, bool onTheRight);

}  // namespace zav
