// The arena: ranking, a challenge and its cool-down, a purchase, a replay and the day's reward.
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "fight/arena/ArenaData.h"
#include "fight/arena/ArenaLayer.h"
#include "map/scene/MapScene.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/team/UIRolePartnerList.h"
#include "sandbox/server/Role.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void enterArena(Tour& tour)
{
    tapTile(tour, eWorldActivityType::arena);
    tour.see<ArenaLayer>();
    tour.expectSent(150);
}

void seeRanking(Tour& tour)
{
    tour.tap("英雄榜");
    tour.expectSent(152);
    tour.see("  孤峰不语");
    tour.see("12万");
    tour.see("88400");
    tour.see("trendUp");
    tour.picture("the ranking");
    tour.drag(tour.at("  青溪老将"), tour.at("  孤峰不语"));
    tour.see("  小铃铛");
    tour.tap("close");
    tour.seeNo("趋势");
    tour.expectNotSent(150);
}

void payForNoWait(Tour& tour)
{
    const uint32_t gold = hero().gold;
    tour.pass(300);  // it gets cheaper
    tour.tap("清除");
    tour.picture("no more waiting");
    tour.doubleTap("确定");
    tour.expectSent(175);
    tour.seeToast(text(12389));
    tour.expect(hero().gold == gold - 2, "five minutes cost 2 gold");
    tour.tap("challenge4");
    tour.expectSent(153);
    finishBattle(tour);
    tour.see("清除");
    tour.pass(600);
    tour.seeNo("清除");
}

void arena(Tour& tour)
{
    tour.enterAsVeteran();
    enterArena(tour);
    tour.see("当前第7名，每日可领1万银币、120声望");
    tour.see("今日还可挑战10次");
    tour.seeNo("清除");
    tour.picture("the arena");

    tour.doubleTap("challenge5");
    tour.expectSent(request(153).u32(5));
    tour.tap("buff2");
    tour.see("势如破竹");
    tour.snapshot("the duel");
    tour.tap(Point{240, 200});
    finishBattle(tour);
    tour.expectSent(150);
    tour.waitOutToast();
    tour.see("排名: 5");
    tour.see("【铁算盘】, ");
    tour.see("今日还可挑战9次");
    tour.picture("cooling down");
    tour.tap("challenge4");
    tour.seeToast(text(20013));
    tour.expectNotSent(153);
    seeRanking(tour);

    const uint32_t gold = hero().gold;
    tour.tap("购买");
    tour.picture("one more challenge");
    tour.tap("确定");
    tour.expectSent(154);
    tour.seeToast(text(12388));
    tour.see("今日还可挑战10次");
    tour.expect(hero().gold == gold - 5, "the first one costs 5 gold");

    tour.tap("你战败了");
    tour.expectSent(158);
    reachResult(tour);
    tour.turn(1);
    tour.picture("the lost defence");
    finishBattle(tour);

    const uint32_t silver = hero().silver;
    tour.tap("arenabox");
    tour.picture("the day's reward");
    tour.tap(text(12431));
    tour.expectSent(151);
    tour.seeToast(text(12386));
    tour.seeNo("arenabox");
    tour.seeNo("奖励发放");
    tour.seeNo("使用点金");
    tour.expect(hero().silver == silver + 12'500, "the reward is that of the morning's rank");
    tour.seePart("13:5");
    tour.picture("the reward is taken");

    payForNoWait(tour);
    tour.tap("布阵");
    tour.see<UIPhalanx>();
    tour.tap("close");
    tour.tap("人物");
    tour.see<UIRolePartnerList>();
    tour.tap("close");
    tour.expect(!g_MapScene->getHeroView(), "the map has no figures under the arena");
    tour.tap("close");
    tour.see("镇长");
}

void newcomer(Tour& tour)
{
    tour.enterAsNewRole([](sandbox::Role& role) { role.modules = {10, 15}; });
    enterArena(tour);
    tour.see("排名10, 80声望");
    tour.picture("at the foot of the ladder");
    tour.tap("购买");
    tour.seeToast(text(20011));
    tour.tap("challenge6");
    finishBattle(tour);
    tour.see("你战败了");
    tour.see("排名: 11");
}

}  // namespace

TourParts arenaParts() { return {{"fight-arena", arena}, {"fight-arena-newcomer", newcomer}}; }

}  // namespace desktop
