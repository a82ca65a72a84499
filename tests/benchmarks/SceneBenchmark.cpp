// What a crowded scene costs a frame: 10,000 nodes, of which 2,000 move, fade and repeat.
#include "desktop/SdlHost.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

#include <benchmark/benchmark.h>

using namespace engine;

// Builds the crowd of sprites that both measurements use. One steps it again and again, with or
// without drawing; the other builds it untimed and times its replacement by an empty scene,
// together with the turn after that.
static Ref<Scene> crowd()
{
    auto scene = make<Scene>();
    auto texture = make<Texture>(Image{8, 8, PixelFormat::rgba8888, std::string(256, '\xff')});
    // A group and its 99 sprites make 100 nodes, so 100 groups make 10,000.
    for (int i = 0; i < 100; ++i) {
        auto* group = scene->add(make<Node>(), {float(i % 10) * 48, float(i / 10) * 32});
        for (int k = 0; k < 99; ++k) {
            auto* sprite = group->add(make<Sprite>(texture), {float(k % 10) * 4, float(k / 10) * 3});
            // Holds for 20 of the 99 sprites, 0 to 95, thus 2,000 in all; the 10 with even tens
            // also fade.
            if (k % 5 == 0) {
                sprite->run(repeatForever(sequence(moveBy(0.5f, {10, 0}), moveBy(0.5f, {-10, 0}))));
                if (k % 10 == 0) sprite->run(repeatForever(sequence(fadeOut(0.3f), fadeIn(0.3f))));
            }
        }
    }
    return scene;
}

static void Crowd(benchmark::State& state, bool draws)
{
    // Static, because the library may call this function several times and one host has to serve
    // them all.
    static auto* host = new desktop::SdlHost({.offScreen = true, .sound = false});
    (void)host;
    director().run(crowd());
    for (auto _ : state) director().step(1 / 60.f, draws);
    state.counters["actions"] = double(runningActions());
}
BENCHMARK_CAPTURE(Crowd, Actions, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Crowd, ActionsAndDrawing, true)->Unit(benchmark::kMicrosecond);

static void Leaving(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        director().run(crowd());
        state.ResumeTiming();
        director().run(make<Scene>());
        director().step(1 / 60.f, false);
    }
}
BENCHMARK(Leaving)->Unit(benchmark::kMicrosecond);
