#pragma once
// The player's settings on this device. They outlive the process.
#include <string>
#include <string_view>

namespace zav {

enum class UserDefaultType {
    music,         // 1 on, anything else off
    effects,       // the same
    otherPlayers,  // how many of them the map shows, 0 to 50
    unused3,
    askBeforeCooldown,  // 0: gold is spent on a cooldown without a question
    unused5,
};

// Music was switched on: whoever knows the place's music starts it.
inline constexpr std::string_view kMusicSwitchedOn = "music switched on";
inline constexpr std::string_view kShownPlayersChanged = "note_shield_changed";

class NativeUserData {
public:
    static int init();  // writes the defaults at the first launch; 1 when they were there
    static int getNativeUserDefaultData(UserDefaultType type);
    // On disk when it returns. `otherPlayers` posts kShownPlayersChanged.
    static void setNativeUserDefault(UserDefaultType type, int value);
    // The same, but on disk with the next flush of the user defaults: for a slider that is still moving.
    static void setForNow(UserDefaultType type, int value);
    static std::string returnStringType(UserDefaultType type);  // its key in the user defaults
};

}  // namespace zav
