#include "desktop/tour/Tour.h"

#include "desktop/SdlHost.h"
#include "engine/base/Clock.h"
#include "sandbox/World.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>

namespace desktop {

namespace fs = std::filesystem;

void Tour::picture(const std::string& name)
{
    char number[16];
    std::snprintf(number, sizeof number, "%02d ", ++pictures_);
    savePicture(fs::path(folder_) / (number + name + ".png"));
}

namespace {
// As after an install: every tour starts from an empty one.
struct FreshFolder {
    FreshFolder() : path(fs::temp_directory_path() / ("zav-tour-" + std::to_string(getpid()))) { fs::remove_all(path); }
    ~FreshFolder() { fs::remove_all(path); }
    fs::path path;
};
}  // namespace

int playTour(const std::string& folder)
{
    fs::create_directories(folder);
    engine::useManualClock(1767225600);  // every tour plays on the same day
    const FreshFolder home;
    SdlHost host({.offScreen = true, .sound = false});
    Game game({Places::usual().package, home.path});
    const zav::sandbox::World world(home.path / "world");
    world.invite();
    game.start();
    world.invite();  // the first launch of a version throws older settings away

    Tour tour(game, folder);
    for (const TourPart& part : kTour) {
        try {
            part.play(tour);
        } catch (const Stuck& stuck) {
            std::fprintf(stderr, "The tour is stuck in \"%s\": %s\n", part.name, stuck.what());
            tour.picture("stuck");
            return 1;
        }
    }
    std::printf("The tour is over: %d pictures in %s\n", tour.pictures(), folder.c_str());
    return 0;
}

}  // namespace desktop
