// A day in the world by the manual clock, with every window opened every four hours: what has grown after the first two rounds.
#include "tests/benchmarks/footprint.h"
#include "tests/whole/windows.h"

#include <benchmark/benchmark.h>

using namespace engine;

static void DayOfPlay(benchmark::State& state)
{
    constexpr int kRounds = 6;
    desktop::Tour tour;
    tour.enterAsVeteran();
    const auto round = [&] {
        for (const desktop::WindowEntry* entry : allWindows()) close(tour, show(*entry));
        tour.pass(86400 / kRounds);
        zav::PopUpManager::removeAllPopUp();
        tour.turn(5);
        std::map<std::string, size_t> counts = registrations();
        findNode(director().scene(), [&](Node&) { return ++counts["nodes"], false; });
        counts["textures"] = size_t(countTextures());
        counts["kilobytes"] = size_t(heapBytes() / 1024);  // with the log and the requests that the tour keeps
        return counts;
    };
    for (auto _ : state) {
        round();
        const auto early = round();
        for (int i = 3; i < kRounds; ++i) round();
        for (const auto& [what, count] : round()) state.counters[what + " more"] = double(count) - double(early.at(what));
    }
}
BENCHMARK(DayOfPlay)->Iterations(1)->Unit(benchmark::kSecond);
