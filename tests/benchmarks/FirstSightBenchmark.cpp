// What the player waits for when he sees something for the first time: the slowest frame, in milliseconds of the main thread,
// without a drawing context and outside the loading overlay. Run it alone: in a process that has played before, the pictures
// are there.
#include "Components/windows/LoaderManager.h"
#include "Net/Socket.h"
#include "desktop/SdlHost.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/map/maps.h"
#include "tests/whole/windows.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <time.h>

using namespace engine;

namespace {

double mainThread()
{
    timespec spent;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &spent);
    return double(spent.tv_sec) * 1e3 + double(spent.tv_nsec) / 1e6;
}

class WatchedTour : public desktop::Tour {
public:
    WatchedTour()
    {
        mallopt(M_MMAP_THRESHOLD, 1 << 30);  // memory that has been touched once stays here: to get it anew would take longest
        mallopt(M_TRIM_THRESHOLD, 1 << 30);
        std::string(500 << 20, 'x');
        enterAsVeteran();
        zav::g_Socket.watcher = nullptr;  // the Inspector takes its time
        turn(5);                          // the figures come one by one
        slowest = 0;
    }
    void openAndClose(const desktop::WindowEntry& entry)
    {
        const double start = mainThread();
        Ref<Node> window = show(entry);
        opening_ = mainThread() - start;
        turn(0.5f);
        close(*this, std::move(window));
    }
    double slowest = 0;

private:
    const desktop::OffTheScreen noContext_;
    void frame(bool draws) override
    {
        const double start = mainThread() - std::exchange(opening_, 0);
        const bool isLoading = zav::LoaderManager::getLoader();
        Tour::frame(draws);
        if (!isLoading && !zav::LoaderManager::getLoader()) slowest = std::max(slowest, mainThread() - start);
    }
    double opening_ = 0;
};

// Names the windows above 20 ms.
void FirstSight(benchmark::State& state)
{
    WatchedTour tour;
    benchmark::Counter &window = state.counters["a window"], &town = state.counters["back in town"];
    for (auto _ : state) {
        for (const desktop::WindowEntry* entry : allWindows()) {
            tour.openAndClose(*entry);
            const double slowest = std::exchange(tour.slowest, 0);
            window = std::max<double>(window, slowest);
            if (slowest > 20) state.counters[entry->name] = slowest;
        }
        for (const uint32_t map : {401, 1}) {
            tour.slowest = 0;
            tour.onServer([&](zav::sandbox::Visit& visit) { zav::sandbox::moveHero(visit, map); });
            tour.waitUntil("the map has loaded", [] { return !zav::g_MapScene->isLoading(); });
            tour.turn(5);
        }
        town = tour.slowest;
    }
}
BENCHMARK(FirstSight)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
