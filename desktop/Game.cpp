#include "desktop/Game.h"

#include "engine/io/Files.h"
#include "engine/scene/Director.h"
#include "shell/Callbacks.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace desktop {

namespace fs = std::filesystem;

static fs::path setting(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

static fs::path userFolder()
{
    if (fs::path data = setting("XDG_DATA_HOME"); data.is_absolute()) return data / "zav";
    if (fs::path home = setting("HOME"); !home.empty()) return home / ".local/share/zav";
    return fs::temp_directory_path() / "zav";
}

Places Places::usual()
{
    const fs::path package = setting("ZAV_ASSETS"), writable = setting("ZAV_HOME");
    return {package.empty() ? fs::read_symlink("/proc/self/exe").parent_path() / "assets" : package,
            writable.empty() ? userFolder() : writable};
}

Game::Game(const Places& places)
{
    std::error_code error;
    if (!fs::exists(fs::path(places.package) / "GameConfig.plist", error))
        throw std::runtime_error("The game's package is not in " + places.package + " (ZAV_ASSETS can name its folder)");
    fs::create_directories(places.writable, error);
    if (!error && access(places.writable.c_str(), W_OK) != 0) error.assign(errno, std::generic_category());
    if (error)
        throw std::runtime_error("The game cannot save in " + places.writable + ": " + error.message() +
                                 " (ZAV_HOME can name another folder)");
    engine::files().setPlaces(places.package, places.writable);
}

void Game::turn(float seconds, bool draws)
{
    zav::callbacks::fastTick();
    sinceSecond_ += seconds;
    if (sinceSecond_ >= 0.9999) {  // sixty frames may fall short of a second by a rounding
        sinceSecond_ = std::max(0., sinceSecond_ - 1);
        zav::callbacks::secondTick();
    }
    engine::director().step(seconds, draws);
}

}  // namespace desktop
