// Where the time goes from the launch to the start page, and from the choice of a role to the first frame of the town: the
// milliseconds of each stage. Splash and fades pass by the manual clock, and only the last frame is drawn. Run each alone: in a
// process that has played before, tables and sheets are there already.
#include "Components/windows/LoaderManager.h"
#include "Net/Socket.h"
#include "desktop/SdlHost.h"
#include "desktop/tour/Tour.h"
#include "engine/engine.h"
#include "login/AccountScene.h"
#include "map/scene/MapScene.h"
#include "sandbox/World.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

using namespace engine;
using namespace zav;

namespace {

class Stopwatch {
public:
    explicit Stopwatch(benchmark::State& state) : state_(state) {}
    void start() { since_ = Clock::now(); }
    void book(const std::string& stage)  // the time since the last booking
    {
        const double seconds = std::chrono::duration<double>(Clock::now() - since_).count();
        state_.counters[stage] += seconds * 1000;
        state_.SetIterationTime(seconds);  // adds up
        start();
    }

private:
    using Clock = std::chrono::steady_clock;
    benchmark::State& state_;
    Clock::time_point since_;
};

void drawScene()
{
    director().step(0);
    glFinish();
}

void drawFirstFrame(Stopwatch& watch, const std::string& stage)
{
    drawScene();
    watch.book(stage);
}

void LaunchToStartPage(benchmark::State& state)
{
    const std::filesystem::path home = std::filesystem::temp_directory_path() / ("zav-launch-" + std::to_string(getpid()));
    desktop::Game game({desktop::Places::usual().package, home});
    useManualClock(1767232800);
    desktop::drawOffScreen({960, 640});
    sandbox::World world(home / "world");
    world.invite();
    gbFrameInited = false;

    Stopwatch watch(state);
    bool isUpdated = false;
    const auto listener = make<Node>();
    observe(listener.get(), "assets_update_complete_hasnot_load", [&] { isUpdated = true; });
    const auto playUntil = [&](const std::string& stage, const std::function<bool()>& isOver) {
        while (!isOver()) {
            advanceClock(kFrameSeconds);
            game.turn(kFrameSeconds, false);
            while (!isOver() && Errand::isAnyUnderWay()) std::this_thread::yield();
        }
        watch.book(stage);
    };
    for (auto _ : state) {
        watch.start();
        game.start();
        watch.book("1 start");
        world.invite();
        playUntil("2 splash", [] { return LoaderManager::getLoader(); });
        playUntil("3 update check and tables", [&] { return isUpdated; });
        playUntil("4 sheets and page", [] { return gbFrameInited; });
        drawFirstFrame(watch, "5 first frame");
    }
    director().run(make<Scene>());
    std::filesystem::remove_all(home);
}
BENCHMARK(LaunchToStartPage)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

class TimedTour : public desktop::Tour {
public:
    explicit TimedTour(benchmark::State& state) : watch_(state) {}
    void enter()
    {
        enterAsVeteran([this](sandbox::Role&) {
            drawScene();                 // compiles the shaders, which the start page has done long ago
            g_Socket.watcher = nullptr;  // the Inspector takes its time
            isTimed_ = true, watch_.start();
        });
    }

private:
    void frame(bool draws) override
    {
        const bool waitsForServer = !g_MapScene;
        Tour::frame(draws);
        if (!isTimed_) return;
        watch_.book(waitsForServer ? "1 replies and scene" : "2 map and figures");
        if (!g_MapScene || g_MapScene->isLoading() || director().isFading()) return;
        drawFirstFrame(watch_, "3 first frame");
        isTimed_ = false;
    }

    Stopwatch watch_;
    bool isTimed_ = false;
};

void RoleChoiceToTown(benchmark::State& state)
{
    TimedTour tour(state);
    for (auto _ : state) tour.enter();
}
BENCHMARK(RoleChoiceToTown)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
