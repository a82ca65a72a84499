// The main screen: what it costs while nothing happens, and what one more line and bulletin cost after 10,000.
#include "desktop/tour/Tour.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "mainui/chat/MainUiData.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace zav;
using namespace engine;

// The whole turn of an empty town, so the main screen takes less than this.
static void MainScreenIdles(benchmark::State& state)
{
    desktop::Tour tour;
    tour.enterAsVeteran();
    tour.command("crowd 0");
    for (auto _ : state) director().step(kFrameSeconds, false);
}
BENCHMARK(MainScreenIdles)->Unit(benchmark::kMillisecond);

static void receive(Request&& push)
{
    const PacketPtr packet = push.packet();
    packet->MoveReadPosToStart();
    g_MainUiData.OnPacket(packet.get());
}

// A line of the world, and a bulletin for marquee, chat and owl in turn.
static void receiveNext(uint32_t number)
{
    const std::string words = "有人一起去闯竹林吗？" + std::to_string(number);
    receive(Request(1002, 0).u8(3).text(words).u8(0).text("忍者" + std::to_string(number % 100)));
    receive(Request(1003, 0).u8(1).u32(number).u8(0).u16(0).u8(number % 3 + 1).u8(1).text(words));
    director().step(0, false);
}

static void ChatFloods(benchmark::State& state, bool isWindowOpen)
{
    desktop::Tour tour;
    tour.enterAsVeteran();
    if (isWindowOpen) tour.open("chat");
    uint32_t number = 0;
    const auto bytesAfter = [&](uint32_t count) {
        while (number < count) receiveNext(++number);
        takeLog();
        return double(mallinfo2().uordblks + mallinfo2().hblkhd);
    };
    const double halfWay = bytesAfter(5'000);
    state.counters["bytes more for the second 5,000"] = bytesAfter(10'000) - halfWay;
    for (auto _ : state) receiveNext(++number);
}
BENCHMARK_CAPTURE(ChatFloods, Strip, false)->Unit(benchmark::kMillisecond)->Iterations(1000);
BENCHMARK_CAPTURE(ChatFloods, Window, true)->Unit(benchmark::kMillisecond)->Iterations(1000);
