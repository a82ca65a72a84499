#include "core/data/NativeUserData.h"

#include "engine/base/Notifications.h"
#include "engine/io/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace zav;

TEST(NativeUserData, KeepsWhatThePlayerChose)
{
    const auto folder = std::filesystem::temp_directory_path() / ("settings" + std::to_string(getpid()));
    engine::files().setPlaces(folder, folder.string() + "/");
    engine::Owner listener;
    int otherPlayers = 0, music = 0;
    engine::observe(&listener, "note_shield_changed", [&] { ++otherPlayers; });
    engine::observe(&listener, kMusicSwitchedOn, [&] { ++music; });

    EXPECT_EQ(NativeUserData::init(), 0);
    EXPECT_EQ(NativeUserData::getNativeUserDefaultData(UserDefaultType::otherPlayers), 50);
    NativeUserData::setNativeUserDefault(UserDefaultType::otherPlayers, 0);
    NativeUserData::setNativeUserDefault(UserDefaultType::music, 2);
    NativeUserData::setNativeUserDefault(UserDefaultType::music, 1);
    NativeUserData::setNativeUserDefault(UserDefaultType::askBeforeCooldown, 0);
    EXPECT_EQ(otherPlayers, 1);
    EXPECT_EQ(music, 1);

    EXPECT_EQ(NativeUserData::init(), 1);
    EXPECT_EQ(NativeUserData::getNativeUserDefaultData(UserDefaultType::otherPlayers), 0);
    std::filesystem::remove_all(folder);
}
