// The desktop program: `game` plays in a window, with the practice world open as long as it runs; `game --elsewhere` leaves the
// world out, since the servers that GameConfig.plist names run somewhere else; `game --tour DIR` plays by itself without a
// display and saves pictures.
#include "desktop/SdlHost.h"
#include "desktop/tour/Tour.h"
#include "engine/base/Log.h"
#include "sandbox/World.h"

#include <chrono>
#include <cstdio>
#include <string_view>
#include <thread>

using namespace desktop;

// None when another game on this machine has opened it: this one finds that.
static std::unique_ptr<zav::sandbox::World> openWorld(std::filesystem::path home)
try {
    if (!home.has_filename()) home = home.parent_path();
    home += "-practice";
    return std::make_unique<zav::sandbox::World>(home, zav::sandbox::Ports::usual());
} catch (const std::runtime_error& taken) {
    engine::log("The practice world is open already: %s", taken.what());
    return nullptr;
}

static void playInWindow(bool withWorld)
{
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::duration<double> kFrame(1 / 60.), kLongest(0.25);

    SdlHost host({});
    Game game(Places::usual());
    const auto world = withWorld ? openWorld(Places::usual().writable) : nullptr;
    game.start();
    bool inBackground = false;
    for (Clock::time_point last = Clock::now(), next = last; !host.wantsToQuit();) {
        const Clock::time_point now = Clock::now();
        const std::chrono::duration<float> passed = std::min<std::chrono::duration<double>>(now - last, kLongest);
        last = now;
        host.takeInput();
        if (host.isMinimized() != inBackground) {
            inBackground = !inBackground;
            inBackground ? game.enterBackground() : game.enterForeground();
        }
        game.turn(passed.count());
        // A frame that took too long is not made up for.
        next = std::max(next + std::chrono::duration_cast<Clock::duration>(kFrame), now);
        std::this_thread::sleep_until(next);
    }
}

int main(int count, char** words)
{
    if (count == 3 && std::string_view(words[1]) == "--tour") return playTour(words[2]);
    const bool isElsewhere = count == 2 && std::string_view(words[1]) == "--elsewhere";
    if (count > 1 && !isElsewhere) {
        std::fprintf(stderr, "Usage: %s [--elsewhere | --tour DIR]\n", words[0]);
        return 2;
    }
    playInWindow(!isElsewhere);
}
