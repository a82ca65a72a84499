// Battles: the frames of the largest one, and what many of them leave behind.
#include "desktop/tour/Tour.h"
#include "desktop/tour/fight/battles.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "fight/battle/Fight.h"
#include "fight/battle/FightController.h"
#include "sandbox/server/fight/battles.h"
#include "tests/benchmarks/footprint.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <fstream>

using namespace engine;
using namespace zav;
using desktop::Tour;

// Nine against nine, of whom many strike all at once, for as many turns as a report can hold.
static void fillTheStage(sandbox::Battle& battle)
{
    constexpr uint32_t kPartners[] = {1, 15, 18, 17, 14, 11, 13, 20, 16};
    battle = {.type = kArenaFight, .attacker = {.id = 1, .name = "甲"}, .defender = {.id = 2, .name = "乙"}};
    for (sandbox::Side* side : {&battle.attacker, &battle.defender})
        for (int cell = 0; cell < kSlotsASide; ++cell)
            side->fighters.push_back({.templateId = kPartners[cell],
                                      .cell = cell,
                                      .hitPoints = 9'000'000,
                                      .maxHitPoints = 9'000'000,
                                      .attack = 9000});
}

static double readCallsOfThisThread()
{
    std::ifstream counts("/proc/thread-self/io");
    double calls = 0;
    for (std::string name; counts >> name >> calls && name != "syscr:";) continue;
    return calls;
}

// One turn before drawing, over five minutes of play.
static void LargestBattle(benchmark::State& state)
{
    using Clock = std::chrono::steady_clock;
    Tour tour;
    tour.enterAsVeteran();
    watchBattle(tour, fillTheStage);
    const double first = readCallsOfThisThread(), before = readCallsOfThisThread();
    std::vector<double> times;
    for (auto _ : state) {
        const auto start = Clock::now();
        director().step(kFrameSeconds, false);
        times.push_back(std::chrono::duration<double, std::micro>(Clock::now() - start).count());
    }
    state.counters["reads"] = readCallsOfThisThread() - before - (before - first);  // less those of the counting
    std::sort(times.begin(), times.end());
    state.counters["99.9 in 100 below, us"] = times[times.size() * 999 / 1000];
    state.counters["slowest, us"] = times.back();
    if (!FightController::getInstance()->currentFight()->isPlaying()) state.SkipWithError("the battle was over too soon");
}
BENCHMARK(LargestBattle)->Iterations(18'000)->Unit(benchmark::kMicrosecond);

// What 200 battles add to what there was after the first ten. The bytes include the log and the requests that the tour keeps.
static void ManyBattles(benchmark::State& state)
{
    Tour tour;
    tour.enterAsVeteran();
    const auto play = [&](int times) {
        for (int i = 0; i < times; ++i) {
            watchBattle(tour, [i](sandbox::Battle& battle) {
                battle.type = i % 2 ? kArenaFight : kMonsterFight;
                battle.defender = i % 2 ? sandbox::rivalSide(i % 10, "乙", 3, 50) : sandbox::monsterSide(2001 + i % 10, 50);
                battle.seed = uint32_t(i % 10);
            });
            tour.pass(4);
            tour.snapshot("");
            finishBattle(tour);
        }
        tour.turn(1);
        takeLog();
        return std::pair(heapBytes(), double(countTextures()));
    };
    const auto [bytes, pictures] = play(10);
    for (auto _ : state) {
        const auto [bytesAfter, picturesAfter] = play(200);
        state.counters["kilobytes before"] = bytes / 1024;
        state.counters["kilobytes more"] = (bytesAfter - bytes) / 1024;
        state.counters["textures before"] = pictures;
        state.counters["textures more"] = picturesAfter - pictures;
    }
}
BENCHMARK(ManyBattles)->Iterations(1)->Unit(benchmark::kMillisecond);
