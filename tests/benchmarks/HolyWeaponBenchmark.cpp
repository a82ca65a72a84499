// Full bags of holy weapons and of gems: what opening each costs, without drawing.
#include "desktop/tour/Tour.h"
#include "engine/scene/Director.h"
#include "holyweapon/gems/GamstoneBag.h"
#include "holyweapon/weapons/ArticaftBag.h"
#include "sandbox/server/holyweapon/Armoury.h"

#include <benchmark/benchmark.h>

using namespace zav;
using namespace engine;

// Fills the veteran's bags on the server side, before the client asks for both lists and the tour
// settles. The shared measurement then checks the counts and times one bag per round, while each
// benchmark only supplies the function that makes its bag.
static void fill(sandbox::Role& role)
{
    auto& armoury = role.part<sandbox::Armoury>();
    // The remainders by 4 and 3 give twelve ids in turn: 121 for 0, 241 for 5, and 121 again for
    // 12.
    for (uint32_t i = 0; !armoury.isWeaponBagFull(); ++i) armoury.addWeapon(121 + i % 4 * 100 + i % 3 * 10);
    // Fifty different ids, from 101 to 510, five gems of each.
    for (uint32_t i = 0; i < 50; ++i) armoury.addGems(101 + i / 10 * 100 + i % 10, 5);
}

static void measureOpening(benchmark::State& state, const std::function<Ref<Node>()>& makeBag)
{
    desktop::Tour tour;
    tour.enterAsVeteran(fill);
    g_ArticaftData.CmdAskHWList();
    g_ArticaftData.CmdAskStoneList();
    tour.settle();
    tour.expect(g_ArticaftData.GetBagHWCount() == 96 && g_ArticaftData.GetBagStoneCount() == 50, "both bags are full");
    for (auto _ : state) {
        // The bag is made inside the timed part, so its construction counts as well as its first
        // turn.
        Node* bag = director().scene()->add(makeBag());
        director().step(0, false);
        state.PauseTiming();
        bag->removeSelf();
        director().step(0, false);  // its sheet and icons leave memory
        state.ResumeTiming();
    }
}

static void WeaponBagOpens(benchmark::State& state)
{
    measureOpening(state, [] { return make<ArticaftBag>(ArticaftBag::Use{.onTap = {}}); });
}
BENCHMARK(WeaponBagOpens)->Unit(benchmark::kMillisecond);

static void GemBagOpens(benchmark::State& state)
{
    measureOpening(state, [] { return make<GamstoneBag>(ArticaftLayerType::gems, eGemBagParent::weaponWindows); });
}
BENCHMARK(GemBagOpens)->Unit(benchmark::kMillisecond);
