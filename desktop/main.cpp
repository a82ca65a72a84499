// The desktop program: `game` plays in a window, with the practice world open as long as it runs; `game --elsewhere` leaves the
// world out, since the servers that GameConfig.plist names run somewhere else; `game --tour DIR [PART]` plays by itself
// without a display and saves pictures, `--lag SEED` with replies that come late. `--size WxH` gives the screen's pixels.
#include "desktop/Game.h"
#include "desktop/SdlHost.h"
#include "desktop/tour/playTour.h"
#include "engine/base/Scheduler.h"
#include "sandbox/World.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string_view>
#include <thread>

using namespace desktop;
using zav::sandbox::Ports, zav::sandbox::World;

namespace {
// Open as long as this lives. While another game on this machine has it open this one plays there, and opens it when that ends.
class PracticeWorld {
public:
    PracticeWorld()
    {
        for (int tries = 3; !open() && !Ports::usual().leadToWorld(); --tries) {
            if (tries == 0) throw std::runtime_error("The practice world cannot open: " + obstacle_);
            std::this_thread::sleep_for(std::chrono::milliseconds(500));  // another game may just be starting or ending
        }
        if (!world_)
            engine::every(&successor_, 1, "open", [this](float) {
                if (open()) engine::unschedule(&successor_);
            });
    }

private:
    bool open()
    try {
        std::filesystem::path home = Places::usual().writable;
        if (!home.has_filename()) home = home.parent_path();
        home += "-practice";
        world_ = std::make_unique<World>(home, Ports::usual());
        return true;
    } catch (const std::runtime_error& error) {
        obstacle_ = error.what();
        return false;
    }

    std::unique_ptr<World> world_;
    std::string obstacle_;
    engine::Owner successor_;
};
}  // namespace

static void playInWindow(bool withWorld, engine::Size pixels)
{
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::duration<double> kFrame(1 / 60.), kLongest(0.25);

    SdlHost host({.pixels = pixels});
    Game game(Places::usual());
    const auto world = withWorld ? std::make_unique<PracticeWorld>() : nullptr;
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

struct Wishes {
    bool isElsewhere = false;
    std::string tourFolder, tourPart;
    engine::Size pixels{960, 640};
    unsigned lag = 0;
};

static std::optional<engine::Size> sizeOf(const char* word)
{
    int width = 0, height = 0;
    char more = 0;
    if (std::sscanf(word, "%4dx%4d%c", &width, &height, &more) != 2 || width < 1 || height < 1) return {};
    return engine::Size{float(width), float(height)};
}

static std::optional<Wishes> readWishes(int count, char** words)
{
    Wishes wishes;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const bool hasValue = i + 1 < count && words[i + 1][0] != '-';
        if (word == "--elsewhere")
            wishes.isElsewhere = true;
        else if (word == "--tour" && hasValue)
            wishes.tourFolder = words[++i];
        else if (word == "--size" && hasValue && sizeOf(words[i + 1]))
            wishes.pixels = *sizeOf(words[++i]);
        else if (word == "--lag" && hasValue && std::atoi(words[i + 1]) > 0)
            wishes.lag = unsigned(std::atoi(words[++i]));
        else if (!word.starts_with('-') && !wishes.tourFolder.empty() && wishes.tourPart.empty())
            wishes.tourPart = word;
        else
            return {};
    }
    return wishes;
}

int main(int count, char** words)
try {
    const std::optional<Wishes> wishes = readWishes(count, words);
    if (!wishes) {
        std::fprintf(stderr, "Usage: %s [--elsewhere | --tour DIR [PART] [--lag SEED]] [--size WIDTHxHEIGHT]\n", words[0]);
        return 2;
    }
    if (!wishes->tourFolder.empty()) return playTour(wishes->tourFolder, wishes->tourPart, wishes->pixels, wishes->lag);
    playInWindow(!wishes->isElsewhere, wishes->pixels);
} catch (const std::runtime_error& obstacle) {
    std::fprintf(stderr, "%s\n", obstacle.what());
    return 1;
}
