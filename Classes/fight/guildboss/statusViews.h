#pragma once
// The two views that share the lower right of the guild boss's window. Each shows g_RFData anew when it is refreshed.
#include "Components/windows/Form.h"

namespace zav {

struct stBossAttr;

// What the guild needs for the selected group, and what it has. `selected` may give null.
engine::Ref<Form> restView(std::function<const stBossAttr*()> selected);
// The current boss's hit points, who hit him hardest, and the buttons that attack him or lead to the auction.
engine::Ref<Form> battleView();

std::string shareText(uint32_t damage, uint32_t maxHitPoints);  // "12.34%"

}  // namespace zav
