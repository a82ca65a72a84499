// A full bag: what opening it costs, without drawing, and what it costs to follow one changed item.
#include "desktop/tour/Tour.h"
#include "engine/scene/Director.h"
#include "items/bag/UIBag.h"
#include "sandbox/server/items/items.h"

#include <benchmark/benchmark.h>

using namespace zav;
using namespace engine;

static void enterWithFullBag(desktop::Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { sandbox::stockItems(role, 2601, PlayerItemsManager::kCapacity); });
    tour.expect(g_ItemsManager.isFull(), "the bag is full");
}

static void BagOpens(benchmark::State& state)
{
    desktop::Tour tour;
    enterWithFullBag(tour);
    for (auto _ : state) {
        Node* bag = director().scene()->add(make<UIBag>());
        director().step(0, false);
        state.PauseTiming();
        bag->removeSelf();
        director().step(0, false);  // its icons leave memory
        state.ResumeTiming();
    }
}
BENCHMARK(BagOpens)->Unit(benchmark::kMillisecond);

static void BagFollowsAnItem(benchmark::State& state)
{
    desktop::Tour tour;
    enterWithFullBag(tour);
    tour.open("role");
    for (const int position : {20, 40, 60, 80, 0}) UIBag::live()->ShowBagPageByPos(position);
    const uint64_t uid = g_ItemsManager.getBagItemByItemId(1001)->uid;
    unsigned count = 0;
    for (auto _ : state) {
        const PacketPtr update = Request(37, 0).u8(1).u8(2).u64(uid).u8(++count % 99 + 1).packet();
        update->MoveReadPosToStart();
        g_ItemsManager.OnPacket(update.get());
    }
}
BENCHMARK(BagFollowsAnItem)->Unit(benchmark::kMillisecond);
