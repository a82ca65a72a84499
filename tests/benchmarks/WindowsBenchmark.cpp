// Every window with the veteran's data: building it and its first turn, without drawing and with its sheets loaded.
// Tells the ten slowest.
#include "tests/whole/windows.h"

#include <benchmark/benchmark.h>

#include <chrono>

using namespace engine;

static void EveryWindowOpens(benchmark::State& state)
{
    using Clock = std::chrono::steady_clock;
    desktop::Tour tour;
    tour.enterAsVeteran();
    std::map<std::string, double> best;  // milliseconds
    for (auto _ : state) {
        for (const desktop::WindowEntry* entry : allWindows()) {
            const Ref<Node> holdsTheSheets = show(*entry);
            close(tour, holdsTheSheets);
            const Clock::time_point start = Clock::now();
            Ref<Node> window = show(*entry);
            director().step(0, false);
            const double took = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
            double& time = best.try_emplace(entry->name, took).first->second;
            time = std::min(time, took);
            tour.settle();
            close(tour, std::move(window));
        }
    }
    std::multimap<double, std::string, std::greater<>> slowest;
    for (const auto& [name, time] : best) slowest.emplace(time, name);
    for (auto at = slowest.begin(); at != slowest.end() && state.counters.size() < 10; ++at)
        state.counters[at->second] = at->first;
    state.SetLabel(std::to_string(best.size()) + " windows");
}
BENCHMARK(EveryWindowOpens)->Iterations(5)->Unit(benchmark::kMillisecond);

// What a phone's graphics chip is asked for: the draw calls of the town, and of the ten windows with the most.
static void EveryWindowIsDrawn(benchmark::State& state)
{
    desktop::Tour tour;
    tour.enterAsVeteran();
    const auto drawCalls = [&] { return tour.picture(""), renderer().drawCalls(); };
    std::multimap<int, std::string, std::greater<>> most;
    for (auto _ : state) {
        state.counters["town"] = drawCalls();
        for (const desktop::WindowEntry* entry : allWindows()) {
            Ref<Node> window = show(*entry);
            most.emplace(drawCalls(), entry->name);
            close(tour, std::move(window));
        }
    }
    for (auto at = most.begin(); at != most.end() && state.counters.size() < 11; ++at) state.counters[at->second] = at->first;
}
BENCHMARK(EveryWindowIsDrawn)->Iterations(1)->Unit(benchmark::kMillisecond);
