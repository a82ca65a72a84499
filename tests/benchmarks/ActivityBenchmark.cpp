// Building the helper hub, and the window of 300 achievements from their reply on. Nothing is drawn.
#include "Net/BlowFish.h"
#include "activity/awards/AchievementData.h"
#include "activity/helper/HelperLayer.h"
#include "desktop/tour/activity/helperHub.h"
#include "engine/io/Files.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace zav;

template <class Open>
static void measure(benchmark::State& state, desktop::Tour& tour, Open open)
{
    for (auto _ : state) {
        state.PauseTiming();
        PopUpManager::removeAllPopUp();
        tour.turn();
        state.ResumeTiming();
        open();
    }
}

static void HubOpens(benchmark::State& state)
{
    desktop::Tour tour;
    tour.enterAsVeteran();
    openHub(tour);
    measure(state, tour, [] {
        HelperLayer::open();
        HelperLayer::live()->show(eHelpTabType::world);
    });
    tour.see("精英副本");
}
BENCHMARK(HubOpens)->Unit(benchmark::kMillisecond)->Iterations(50);

static void ThreeHundredAchievementsOpen(benchmark::State& state)
{
    constexpr uint32_t kCount = 300;
    desktop::Tour tour;
    tour.enterAsVeteran();
    std::string rows;
    Request list(1250, 0);
    list.u32(kCount);
    for (uint32_t id = 1; id <= kCount; ++id) {
        rows += formatText(
            "<a id='%u' name='成就%u' type='1' point='5' description='通关副本' icon='achieveCopy' "
            "requirement1_description='通关' reward_type='2' reward_id='1001' reward_parameter='3'/>",
            id, id);
        list.u32(id).u8(id % 3 + 1).u32(id).u32(kCount).u32(0).u32(0);
    }
    writeFile(files().writablePath() + "Config/many.dat", g_pXmlBlowFish().encipher("<c><s>" + rows + "</s></c>"));
    g_AchievementConfig.LoadConfig("Config/many.dat");

    const PacketPtr reply = list.packet();
    wishFor(1250);
    measure(state, tour, [&] {
        reply->MoveReadPosToStart();
        g_AchievementData.GetAchieveAskData(reply.get());
    });
    tour.see("成就1");
}
BENCHMARK(ThreeHundredAchievementsOpen)->Unit(benchmark::kMillisecond)->Iterations(50);
