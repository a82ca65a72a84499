// The desktop program: `game` plays in a window, `game --tour DIR` plays by itself without a display and saves pictures.
#include "desktop/SdlHost.h"
#include "desktop/tour/Tour.h"

#include <chrono>
#include <cstdio>
#include <string_view>
#include <thread>

using namespace desktop;

static void playInWindow()
{
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::duration<double> kFrame(1 / 60.), kLongest(0.25);

    SdlHost host({});
    Game game(Places::usual());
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
    if (count > 1) {
        std::fprintf(stderr, "Usage: %s [--tour DIR]\n", words[0]);
        return 2;
    }
    playInWindow();
}
