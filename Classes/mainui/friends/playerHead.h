#pragma once
// How the windows about friends show a player.
#include "core/ui/UiHelpers.h"

namespace zav {

inline constexpr ColorStyle kNameColor = 3;

// The portrait of his role in a square box. Its place is its middle. Null, with a log line, when a table lacks the role.
engine::Ref<engine::Node> playerHead(uint32_t partnerTplId, float side, bool isGray = false);

}  // namespace zav
