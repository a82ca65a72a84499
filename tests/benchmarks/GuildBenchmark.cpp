// The list of 500 guilds, without drawing: what opening it costs, and a turn of scrolling that brings a new row.
#include "desktop/tour/Tour.h"
#include "engine/scene/Director.h"
#include "engine/ui/TableView.h"
#include "guild/FamilyData.h"
#include "guild/members/FamilyLayer.h"

#include <benchmark/benchmark.h>

using namespace zav;
using namespace engine;

// Both benchmarks enter the game, grow the loaded guild list to this size with copies, and open
// the window through the same helper. One times the opening and leaves the removal out, so that
// each round starts without the window. The other opens it once and times single scroll steps.
constexpr size_t kGuilds = 500;

static void enterWithManyGuilds(desktop::Tour& tour)
{
    tour.enterAsVeteran();
    Node& window = tour.open("guild list");
    tour.settle();
    window.removeSelf();
    auto& all = g_FamilyData.familyList.families;
    // The index follows the growing end, so the guilds repeat in order. At least one must have
    // arrived. The copy at index 499 gets 500, the number looked for after scrolling.
    for (size_t i = 0; all.size() < kGuilds; ++i) {
        ListedFamily another = all[i];
        another.info.statB = uint32_t(all.size() + 1);
        all.push_back(another);
    }
    director().step(0, false);
}

static Node* openList()
{
    Node* window = director().scene()->add(make<FamilyLayer>(FAMILY_LAYER_TYPE::list));
    post(kGuildListArrived);
    director().step(0, false);
    return window;
}

static void GuildListOpens(benchmark::State& state)
{
    desktop::Tour tour;
    enterWithManyGuilds(tour);
    for (auto _ : state) {
        Node* window = openList();
        state.PauseTiming();
        window->removeSelf();
        director().step(0, false);  // its badges leave memory
        state.ResumeTiming();
    }
}
BENCHMARK(GuildListOpens)->Unit(benchmark::kMillisecond);

static void GuildListScrolls(benchmark::State& state)
{
    desktop::Tour tour;
    enterWithManyGuilds(tour);
    openList();
    TableView& list = *tour.find<TableView>();
    for (auto _ : state) {
        // Climbs by 50 and starts again at the least offset before it would pass 0: -120, -70,
        // -20, then the least.
        list.setOffset({0, list.offset().y < -50 ? list.offset().y + 50 : list.leastOffset().y});
        director().step(0, false);
    }
    list.setOffset({0, 0});
    tour.expect(tour.sees(std::to_string(kGuilds)), "the list reaches the last guild");
}
BENCHMARK(GuildListScrolls)->Unit(benchmark::kMillisecond);
