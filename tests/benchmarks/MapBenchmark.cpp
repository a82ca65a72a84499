// The map scene under load: a crowded town, the flood of moves on a boss map, and many changes of map.
#include "Net/PacketIo.h"
#include "Net/Socket.h"
#include "core/data/NativeUserData.h"
#include "desktop/tour/Tour.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/map/maps.h"
#include "tests/benchmarks/footprint.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace zav;
using desktop::Tour;

static void goTo(Tour& tour, uint32_t mapId)
{
    tour.onServer([&](sandbox::Visit& visit) { sandbox::moveHero(visit, mapId); });
    tour.waitUntil("the map has loaded", [] { return !g_MapScene->isLoading(); });
}

// Players 1 to `count`, and nobody else.
static void gather(Tour& tour, int count)
{
    tour.command("crowd 0");
    NativeUserData::setNativeUserDefault(UserDefaultType::otherPlayers, count);
    for (int i = 0; i < count; ++i) {
        RoleBaseVO player{.id = std::to_string(i + 1), .name = "忍者", .posX = uint16_t(i % 40), .posY = uint16_t(i % 5)};
        player.templateId = uint32_t(1 + i % 6);
        MapDataProxy::getInstance()->addPlayers({player});
    }
    tour.turn(1);
}

// One turn before drawing, in which everybody walks. It includes sending on those who have arrived, and sorting all by depth.
static void WalkingTown(benchmark::State& state)
{
    Tour tour;
    tour.enterAsVeteran();
    gather(tour, int(state.range(0)));
    std::vector<RoleView*> players;
    for (int id = 1; id <= state.range(0); ++id) players.push_back(g_MapScene->getPlayerViewById(std::to_string(id)));
    unsigned walks = 0;
    for (auto _ : state) {
        for (RoleView* player : players) {
            if (player->isWalking()) continue;
            ++walks;
            const Point to = footPoint(float(walks * 7 % 40), float(walks % 5));
            player->setDestination(to.x, to.y);
        }
        director().step(kFrameSeconds, false);
        benchmark::DoNotOptimize(g_MapScene->getRoleLayer()->children().data());
    }
}
BENCHMARK(WalkingTown)->Arg(50)->Arg(500)->Iterations(2000)->Unit(benchmark::kMicrosecond);

// The pump and the turn after it, with 500 packets waiting.
static void BossMapMoves(benchmark::State& state)
{
    Tour tour;
    tour.enterAsVeteran();
    goTo(tour, 301);
    gather(tour, 50);
    for (auto _ : state) {
        state.PauseTiming();
        tour.server().withVisit([](sandbox::Visit& visit) {
            for (unsigned i = 0; i < 500; ++i) visit.send(13).u16(1).u64(1 + i % 50).u16(4).u16(3).u16(i * 7 % 40).u16(i % 5);
        });
        while (tour.server().catchUp() != g_Socket.traffic()) continue;
        state.ResumeTiming();
        g_Socket.getPackage();
        director().step(kFrameSeconds, false);
        if (g_Socket.hasUnread()) state.SkipWithError("one tick did not take them all");
    }
}
BENCHMARK(BossMapMoves)->Iterations(100)->Unit(benchmark::kMicrosecond);

// What 200 changes add to what there was after the first ten. The bytes include the log that the tour keeps.
static void MapChanges(benchmark::State& state)
{
    Tour tour;
    tour.enterAsVeteran();
    const auto change = [&](int times) {
        constexpr uint32_t kRound[] = {2, 103, 401, 101, 1};
        for (int i = 0; i < times; ++i) {
            goTo(tour, kRound[i % 5]);
            tour.turn(2);
            tour.snapshot("");
        }
        takeLog();
        return std::pair(heapBytes(), double(countTextures()));
    };
    const auto [bytes, pictures] = change(10);
    for (auto _ : state) {
        const auto [bytesAfter, picturesAfter] = change(200);
        state.counters["kilobytes before"] = bytes / 1024;
        state.counters["kilobytes more"] = (bytesAfter - bytes) / 1024;
        state.counters["textures before"] = pictures;
        state.counters["textures more"] = picturesAfter - pictures;
    }
}
BENCHMARK(MapChanges)->Iterations(1)->Unit(benchmark::kMillisecond);
