// The world boss: from the notice board to his death, and a connection that is lost on his map.
#include "Components/buttons/UICheckBox.h"
#include "Components/pictures/Portrait.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "fight/arena/ArenaData.h"
#include "fight/boss/BossFightController.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/Role.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr uint32_t kTown = 1, kSwamp = 301;

const BossWorldInfo& boss() { return g_bossFightController.getBossInfo(); }

void inspire(Tour& tour)
{
    const uint32_t insight = hero().sophisticate, gold = hero().gold;
    tour.tap("inspire");
    tour.tapTwice("bossYueli");
    tour.expectSent(request(516).u8(1));
    tour.see("阅历：" + std::to_string(insight - 100));
    tour.see("攻击提升20%");
    tour.picture("inspiring");
    for (int level = 2; level <= 5; ++level) {
        tour.tap("bossGold");
        tour.tap("确定");
        tour.expectSent(request(516).u8(2));
    }
    tour.seeNo("bossGold");
    tour.expect(hero().gold == gold - 40, "each level has cost 10 gold");
    tour.tap("inspire");
    tour.seeToast(text(4001));
}

void standByTheBoard(sandbox::Role& role) { role.x = 35; }

void askTheBoard(Tour& tour, const std::string& entry)
{
    tour.tap("榜文先生");
    tour.waitFor(entry);
    tour.tap(entry);
}

void worldBoss(Tour& tour)
{
    tour.enterAsVeteran(standByTheBoard);
    askTheBoard(tour, "讨伐寒潭巨蛙");
    tour.expectSent(request(11).u32(kSwamp).u32(1));
    waitForMap(tour, kSwamp);
    tour.see("???");
    tour.waitFor("00:03");
    tour.see("BlockLine");
    tour.picture("waiting");
    tour.tap("help");
    tour.seePart("参与方式");
    tour.picture("the help");
    tour.tap(director().center());
    tour.waitFor("人数:5");
    tour.waitUntil("the way to him is free", [&] { return !tour.sees("BlockLine"); });
    tour.turn(0.3f);
    inspire(tour);

    walkIntoBoss(tour);
    tour.turn(2);
    tour.snapshot("the attack");
    finishBattle(tour);
    tour.seeToast(text(2056, g_bossFightController.heroLine().damage));
    tour.see("花费10金币");
    tour.picture("reviving");
    tour.tap("轮回重生");
    tour.tap("确定");
    tour.expectSent(515);
    tour.seeNo("轮回重生");

    tour.tap(tour.see<CheckBox>("bossAutoFight").toWorld({}));
    tour.expectSent(514);
    tour.waitFor("花费20金币", 20);
    tour.expectSent(19);
    tour.turn(1.5f);
    tour.seePart("精铁×1");
    tour.snapshot("what an attack has brought");

    const uint32_t gold = hero().gold;
    tour.tap("立即复活");
    tour.doubleTap("确定");
    tour.expectSent(175);
    tour.expect(hero().gold == gold - 50, "the revival has cost what it said");
    tour.waitUntil("he fights on by himself", [&] { return tour.timesSent(19) == 1; });

    tour.command("bosshp 100");
    tour.pass(30);
    tour.waitUntil(
        "he has struck the last blow", [] { return boss().hp == 0; }, 20);
    tour.see("300000/1000000");
    tour.expect(tour.see<Portrait>().getGray(), "the head is grey");
    tour.picture("the boss is dead");
    tour.pass(5);
    tour.expectSent(21);
    waitForMap(tour, kTown);
    tour.seeNo("自动参战");
}

void lostConnection(Tour& tour)
{
    tour.enterAsVeteran(standByTheBoard);
    tapTile(tour, eWorldActivityType::arena);
    tour.see("英雄榜");
    tour.tap("close");
    askTheBoard(tour, "讨伐岩石巨像");
    waitForMap(tour, 302);
    tour.see("Lv.35");
    tour.picture("the guild's boss");
    tour.open("boss inspire question");
    tour.picture("the plain question");
    tour.tap("确定");
    tour.expectSent(request(516).u8(2));
    tour.pass(5);
    walkIntoBoss(tour);
    tour.tap("x 1");
    tour.see("x 2");
    tour.loseConnection();

    tour.enterAsNewRole([](sandbox::Role& role) { role.modules.insert(19); });
    tour.expect(timeScale() == 1, "time runs as usual");
    tour.expect(!g_bossFightController.isActive && boss().rebornTime.isOver(), "the boss is forgotten");
    tour.expect(g_ArenaData.baseInfo.records.empty(), "and so is the arena");
    g_bossFightController.start(1);
    waitForMap(tour, kSwamp);
    tour.see("攻击提升0%");
    tour.see("0%");
    tour.seeNo("自动参战");
}

}  // namespace

TourParts bossParts() { return {{"fight-boss", worldBoss}, {"fight-boss-lost-connection", lostConnection}}; }

}  // namespace desktop
