// A turn on either board, without drawing.
#include "core/Door.h"
#include "desktop/tour/Tour.h"
#include "engine/scene/Director.h"
#include "map/scene/MapScene.h"

#include <benchmark/benchmark.h>

static void BoardTurn(benchmark::State& state, zav::Door door, int mapType)
{
    desktop::Tour tour;
    tour.enterAsVeteran();
    zav::openDoor(door, 1);
    tour.turn(3);
    tour.expect(zav::MapScene::mapType() == mapType, "he is on the board");
    for (auto _ : state) engine::director().step(engine::kFrameSeconds, false);
}
BENCHMARK_CAPTURE(BoardTurn, gems, zav::Door::gemRoad, 6)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BoardTurn, ninja, zav::Door::ninjaRoad, 5)->Unit(benchmark::kMicrosecond);
