#pragma once
// The buttons of the main screen: how each looks and where it stands. The guide draws its copy of the menu from this.
#include "engine/base/Geometry.h"

#include <cstdint>
#include <functional>
#include <vector>

namespace zav {

enum class MainButton : uint8_t {
    // the row of the round menu, from the left
    role,
    bag,
    formation,
    strengthen,
    esoteric,
    marks,
    uniqueSkill,
    forbiddenArt,
    holyWeapon,
    tasks,
    // its column, from the top
    worldMap,
    practice,
    friends,
    guild,
    system,
    // in the lower left corner
    chat,
    // along the upper edge, from the right
    helper,
    achievement,
    mall,
    recharge,
    // the moving ones along the right edge, from the top
    activity,
    levelUpAwards,
    firstRecharge,
    rechargeRewards,
    sevenDays,
};
inline bool isInRow(MainButton button) { return button <= MainButton::tasks; }
inline bool isInMenu(MainButton button) { return button <= MainButton::system; }
inline bool isMoving(MainButton button) { return button >= MainButton::activity; }
std::vector<MainButton> mainButtons(MainButton first, MainButton last);

inline constexpr engine::Color kPressedTint{190, 190, 190};  // of a button without a pressed picture

struct MainButtonLook {
    const char* frame;  // of a moving one: its sheet, and the name of the frames in it
    const char* pressedFrame;
    const char* caption;  // null: none
    int module = 0;       // that has to be open; above 300: whose level has to be reached
};
const MainButtonLook& lookOf(MainButton button);
bool isUnlocked(MainButton button);  // for the hero

// --- places on the screen, of a button's middle
engine::Size mainButtonSize();
engine::Point roundButtonPlace();
engine::Point helperPlace();
engine::Point foldedPlace(MainButton button);  // beyond the edge
// Those that are shown stand packed against the round button.
engine::Point unfoldedPlace(MainButton button, const std::function<bool(MainButton)>& isShown);

}  // namespace zav
