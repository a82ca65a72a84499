#pragma once
// The main screen and what the player reads and writes on it: menu, icons and "!" marks (screen/), the server's bulletins
// (bulletins/), the chat (chat/), friends and flowers (friends/), mail, settings and support (system/). The data of each knows
// no window and posts what has changed; all of it ends with the role. What other players write is shown as plain text.
//
// This header is what the map, the items and the partners ask of it. All of it may be called at any time: outside the world
// there is no main screen, and nothing happens.
#include "engine/base/Object.h"
#include "mainui/screen/MainButton.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {
class Node;
}

namespace zav {

void addMainScreen(engine::Node& parent);
engine::Node* mainScreen();  // the parent of tips that outlast the pop-ups; null outside the world

// --- for the guide
void pressMainButton(MainButton button);     // does what a tap on it does
void menuBottomCallBack(MainButton button);  // lights it up, and unfolds the menu if it lies there
engine::Ref<engine::Node> pictureOfMainButton(MainButton button, bool isLit);
void startPlayNoviceBootstrap();  // the moving icons make way for a newly opened module
void makeWayForMenuCopy();        // now task and upper icons do too
void finishPlayNoviceBootstrap();
void setAchievementPos();  // the helper's module has opened: its icon takes its place

// --- scene buffs: what "Config/scenebuf.dat" grants for a time
struct BUF_INFO {
    uint32_t id = 0, value = 0;
};
inline constexpr int kVigourBuff = 1, kBonusBuff = 2, kFlowerBuff = 3;  // types
inline constexpr std::string_view kSceneBuffsChanged = "scene buffs changed";
BUF_INFO getSceneBufInfo(int type);  // the first of this type; all 0 without one
std::vector<BUF_INFO> activeSceneBuffs();

}  // namespace zav
