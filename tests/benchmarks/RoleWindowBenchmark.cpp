// The role window of the veteran with everybody recruited: opening it, and the slowest turn of a swipe to the next partner.
#include "core/config/ConfigData.h"
#include "desktop/tour/Tour.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <thread>

using namespace engine;
using namespace zav;

static void enterWithFullTeam(desktop::Tour& tour)
{
    tour.enterAsVeteran();
    for (const auto& [id, row] : ConfigData::partnerTemplates())
        if (row.partnertype == 0) tour.command("addpartner " + std::to_string(id));
}

static void closeWindows(desktop::Tour& tour)
{
    PopUpManager::removeAllPopUp();
    tour.turn();
}

static void RoleWindowOpens(benchmark::State& state)
{
    desktop::Tour tour;
    enterWithFullTeam(tour);
    for (auto _ : state) {
        UIRoleWindow::open();
        state.PauseTiming();
        closeWindows(tour);
        state.ResumeTiming();
    }
}
BENCHMARK(RoleWindowOpens)->Unit(benchmark::kMillisecond)->Iterations(50);

// Each time in a new window, so that the next page and its figure are still to be made. Nothing is drawn.
static void RolePageSlowestTurnOfASwipe(benchmark::State& state)
{
    desktop::Tour tour;
    enterWithFullTeam(tour);
    for (auto _ : state) {
        UIRoleWindow::open(eRoleUIWindow::role, g_PartnerSystem.mainRoleId());
        const Point from = tour.at("职业") + Point{140, 0};
        constexpr int kMoves = 12, kTurns = 24;
        std::chrono::duration<double> slowest{};
        touchBegan(0, from);
        for (int turn = 1; turn <= kTurns; ++turn) {
            while (Errand::isAnyUnderWay()) std::this_thread::yield();  // what a worker brings counts in the next turn
            const auto start = std::chrono::steady_clock::now();
            const Point at = from - Point{10.f * float(turn), 0};
            if (turn < kMoves) touchMoved(0, at);
            if (turn == kMoves) touchEnded(0, at);
            director().step(kFrameSeconds, false);
            slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);
        }
        tour.see("青岚");
        state.SetIterationTime(slowest.count());
        closeWindows(tour);
    }
}
BENCHMARK(RolePageSlowestTurnOfASwipe)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);
