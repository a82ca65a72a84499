#pragma once
// What the escort windows share: how the five task levels look, and the shortcuts of VIPs.
#include "Components/windows/Form.h"
#include "core/AlertGoldType.h"
#include "sidegame/escort/NinjiaTaskTplMgr.h"

namespace zav {

inline constexpr int kTaskLevels = 5, kBestTaskLevel = 4;
inline constexpr engine::Point kByRightEnd{1, 0.5f};  // an anchor

// A level that there is not looks like D and has no name.
std::string taskIcon(int taskLevel);   // a frame
std::string taskBadge(int taskLevel);  // a small one
std::string taskName(int taskLevel);
ColorStyle taskColor(int taskLevel);

void spendGoldAsVip(AlertGoldType question, ConvoyShortcut shortcut, uint32_t price);

}  // namespace zav
