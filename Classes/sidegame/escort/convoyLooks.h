#pragma once
// What the escort windows share: how the five task levels look, and the shortcuts of VIPs.
#include "Components/windows/Form.h"
#include "core/AlertGoldType.h"
#include "sidegame/escort/NinjiaTaskTplMgr.h"

namespace zav {

inline constexpr int kTaskLevels = 5, kBestTaskLevel = 4;
inline constexpr engine::Point kByMiddle{0.5f, 0.5f}, kByRightEnd{1, 0.5f};  // anchors

// A level that there is not looks like D and has no name.
std::string taskIcon(int taskLevel);   // a frame
std::string taskBadge(int taskLevel);  // a small one
std::string taskName(int taskLevel);
ColorStyle taskColor(int taskLevel);

inline engine::Point rightOf(const engine::Node* node, float gap = 2)  // where its line goes on
{
    return {node->bounds().right() + gap, node->position().y};
}

void spendGoldAsVip(AlertGoldType question, ConvoyShortcut shortcut, uint32_t price);

}  // namespace zav
