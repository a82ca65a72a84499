// The battlefield of two full guilds: what opening it and scrolling the attackers cost, without drawing.
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/Tour.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/ui/ScrollView.h"
#include "guild/battlefield/FBFightLayer.h"
#include "guild/war/FamilyBattleData.h"

#include <benchmark/benchmark.h>

using namespace zav;
using namespace engine;

// The attacking leader begins with his fighters, everybody else with the reports.
static void enterFullBattle(desktop::Tour& tour, GuildPost post)
{
    constexpr uint32_t kFullGuild = 100;
    tour.enterAsVeteran();
    StrongHoldInfo hold{
        .holdId = 1, .defender = {2, "赤霞山庄"}, .attacker = {PlayerDataProxy::getPlayer().familyId, "青溪会"}};
    for (uint32_t i = 0; i < kFullGuild; ++i) {
        const auto state = i < 3 ? FightRoleInfo::fighting : FightRoleInfo::waiting;
        hold.attackers.push_back({100 + i, formatText("追风游侠%d", i), 40, i % 6 + 1, FightRoleInfo::waiting, 12'000 + i});
        hold.defenders.push_back({300 + i, formatText("月下琴客%d", i), 42, i % 6 + 1, state, 13'000 + i});
        hold.reports.push_back(
            {uint8_t(i % 4), i + 1, i % 3 == 0, 100 + i, hold.attackers[i].roleName, hold.defenders[i].roleName});
    }
    g_FamilyBattleData.holdList = {hold};
    g_FamilyBattleData.myPost = post;
    tour.open("war map");
}

static void BattlefieldOpens(benchmark::State& state, GuildPost post)
{
    desktop::Tour tour;
    enterFullBattle(tour, post);
    for (auto _ : state) {
        Node* window = director().scene()->add(make<FBFightLayer>());
        director().step(0, false);
        state.PauseTiming();
        window->removeSelf();
        director().step(0, false);
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(BattlefieldOpens, leader, GuildPost::leader)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BattlefieldOpens, member, GuildPost::member)->Unit(benchmark::kMillisecond);

// Once through the row, so that every fighter comes into view for the first time.
static void BattlefieldScrolls(benchmark::State& state)
{
    desktop::Tour tour;
    enterFullBattle(tour, GuildPost::leader);
    tour.open("battlefield");
    auto& row = tour.see<ScrollView>("attackers");
    for (auto _ : state) {
        row.setOffset(row.offset() - Point{20, 0});
        director().step(kFrameSeconds, false);
    }
    tour.see("追风游侠98");
}
BENCHMARK(BattlefieldScrolls)->Iterations(280)->Unit(benchmark::kMillisecond);
