// The helper hub: the quiz, the daily welfare, the daily tasks and the guild's page.
#include "activity/daily/PromotionRewardLayer.h"
#include "activity/helper/HelperLayer.h"
#include "activity/helper/HelperMenu.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/taskSteps.h"
#include "items/marks/UIMarkHunt.h"
#include "mainui/friends/UIFlower.h"
#include "mainui/friends/UIRelation.h"
#include "map/dungeons/dungeons.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/Role.h"
#include "sandbox/server/activity/deeds.h"
#include "sidegame/forbidden/ForbiddanceMainLayer.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr int kRebirthModule = 32;

void quiz(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.modules.erase(kRebirthModule); });
    pressButton(tour, MainButton::helper);
    tour.expectSent(Request(170, 0).u8(1));
    tour.see("每日答题（剩余10次）");
    tour.picture("world activities");

    swipeHub(tour, 1);
    tour.picture("their second page");
    tour.tap("轮回之境");
    tour.seePart("40级开放");
    tour.picture("the tips of a grey tile");
    tour.tap("轮回之境");

    tapTile(tour, eWorldActivityType::quiz);
    tour.tap("影子");
    tour.tap("月光");
    tour.tap(tour.see("paid").toWorld({}));
    tour.picture("the quiz");
    tour.tap(text(1020));
    tour.expectSent(Request(171, 0).u32(1).u8(1));
    tour.see("获得 4800银币, 30声望");
    tour.picture("its reward");
    tour.tap(text(1020));

    tour.pass(50);
    tour.seePart("每日答题（01:0");
    const uint32_t gold = hero().gold;
    tapTile(tour, eWorldActivityType::quiz);
    tour.picture("paying to go on");
    tour.tap(text(1020));
    tour.expectSent(Request(175, 0).u8(2).u32(0));
    tour.expectSent(170);
    tour.seeToast(text(12389));
    tour.expect(hero().gold == gold - 1, "the pause has cost one gold");
    tour.tap("每日答题（剩余9次）");
    tour.tap("绿茶");
    tour.seePart("花费10金币");
    tour.tap(text(1020));
    tour.expectSent(Request(171, 0).u32(1).u8(0));
    tour.tap(text(1020));

    tapTile(tour, eWorldActivityType::eliteCopies);
    tour.expect(isCopyWindowOpen() && !HelperLayer::live(), "the elite copies have taken the hub's place");
}

void salary(Tour& tour)
{
    const uint32_t silver = hero().silver;
    const Point vigourTile = tour.at("购买体力");
    tour.tap("每日薪酬（可领取）");
    tour.picture("the salary");
    tour.tap(vigourTile);
    tour.seeNoPart("是否花费");
    tour.tap(text(12431));
    tour.expectSent(Request(164, 0).u8(1));
    tour.seeToast(text(12386));
    tour.expect(hero().silver == silver + 11000 && !PromotionRewardLayer::live(), "it is paid, and its window is gone");
    tour.tap("每日薪酬（已领完）");
    tour.seeToast(text(12410));
}

void touchGold(Tour& tour)
{
    tour.tap("点金（剩余15次）");
    tour.see(text(12441, 3));
    tour.tap(text(12442));
    tour.seeNoPart("是否使用");
    tour.picture("touch gold");
    tour.tap(text(12443));
    tour.tap(text(1020));
    tour.expectSent(Request(164, 0).u8(3));
    tour.see("+9500银币");
    tour.see(text(12438, 14, 1));

    tour.command("setviplevel 3");
    const uint32_t gold = hero().gold;
    tour.tap(text(12442));
    tour.seePart("100金币");
    tour.picture("a batch");
    tour.tap(text(1020));
    tour.expectSent(Request(166, 0).u8(10));
    tour.see("+95000银币");
    tour.picture("its gain");
    tour.expect(hero().gold == gold - 100, "it cost what the question said");
    tour.tap(text(12442));
    tour.tap(text(1020));
    tour.expectSent(Request(166, 0).u8(9));
    tour.see(text(12445));

    tour.tap(text(1021));
    tour.see("点金（已领完）");
    tour.expect(!PromotionRewardLayer::live(), "Back opens no touch gold again");
}

void welfare(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.vipLevel = 2; });
    openHub(tour, eHelpTabType::promotion);
    tour.picture("promotion");
    salary(tour);
    touchGold(tour);

    tour.tap("购买体力（剩余4次）");
    tour.tap(text(1020));
    tour.expectSent(520);
    tour.seeToast(text(2142));
    tour.see("购买体力（剩余3次）");
    tour.command("setviplevel 0");
    tour.tap("购买体力（已领完）");
    tour.seeToast(text(2151));
    tour.command("setviplevel 3");

    tour.tap("鲜花");
    tour.see<UIFlower>();
    tour.picture("flowers");

    tour.command("nextday");
    openHub(tour, eHelpTabType::dailyTasks);
    openHub(tour, eHelpTabType::promotion);
    tour.see("每日薪酬（可领取）");
    tour.see("点金（剩余20次）");
}

// Opens the daily tasks, scrolls down to one of them, and taps its button.
void goToTask(Tour& tour, sandbox::Deed task)
{
    openHub(tour, eHelpTabType::dailyTasks);
    const std::string button = formatText("go%d", int(task));
    const Point row = tour.at("赠送鲜花");
    for (int step = 0; step < 12 && !(tour.sees(button) && tour.at(button).y > row.y - 12); ++step) {
        tour.drag(row, row + Point{0, 20}, 1);
        tour.turn(0.5f);
    }
    tour.tap(button);
    tour.settle();
}

void arena(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, ePromotionType::arenaReward);
    tour.see(text(12434, 7));
    tour.picture("the arena's reward");
    tour.tap(text(12431));
    tour.expectSent(151);
    tour.seeToast(text(12386));
    tour.see("排行奖励（已领完）");

    goToTask(tour, sandbox::Deed::arenaFight);
    tour.tap("challenge5");
    finishBattle(tour);
    tour.waitOutToast();
    tour.tap("清除");
    tour.tap(text(1020));
    tour.expectSent(Request(175, 0).u8(1).u32(0));
    tour.seeToast(text(12389));
    tour.seeNo("清除");
    tour.tap("close");
    openHub(tour);
    tour.see("竞技场（剩余9次）");
}

void worldBoss(Tour& tour)
{
    tour.enterAsVeteran();
    openHub(tour);
    tour.tap("世界BOSS（进行中）");
    waitForMap(tour, 301);
    tour.pass(6);
    walkIntoBoss(tour);
    finishBattle(tour);
    tour.waitOutToast();
    tour.tap("立即复活");
    tour.tap(text(1020));
    tour.expectSent(Request(175, 0).u8(3).u32(0));
    tour.seeToast(text(12389));
    tour.seeNo("立即复活");
}

void claimBox(Tour& tour, const std::string& box)
{
    tour.tap(text(12397));
    tour.expectSent(1011);
    tour.seeToast(text(12386));
    tour.expect(tour.see<GraySprite>(box).getGray(), "the box has turned grey");
}

void dailyTasks(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.vipLevel = 0; });
    openHub(tour, eHelpTabType::dailyTasks);
    tour.expectSent(1010);
    tour.see(text(12391, 11));
    tour.tap("box3");
    tour.see("精铁 x1");
    tour.picture("daily tasks with a tip");

    claimBox(tour, "box1");
    tour.seeNo("精铁 x1");
    claimBox(tour, "box2");
    tour.tap(text(12397));
    tour.expectNotSent(1011);

    tour.tap("go2");
    tour.tap("每日薪酬（可领取）");
    tour.tap(text(12431));
    openHub(tour, eHelpTabType::dailyTasks);
    tour.see(text(12392, 2));
    claimBox(tour, "box3");
    tour.see(text(12398) + "1");
    tour.seeNo(text(12397));
    tour.picture("the next tier needs VIP");
    tour.command("setviplevel 1");
    tour.see("box4");
    tour.picture("the next tier");

    goToTask(tour, sandbox::Deed::markHunt);
    tour.see<UIMarkHunt>();
    tour.expect(!HelperLayer::live(), "the hub has made way");
}

void waysToTheTasks(Tour& tour)
{
    using enum sandbox::Deed;
    tour.enterAsVeteran();
    goToTask(tour, flowersSent);
    tour.expect(UIRelation::live() && !HelperLayer::live(), "the friends have taken the hub's place");
    tour.tap("close");

    goToTask(tour, vigourPurchase);
    tour.tap(text(1020));
    tour.expectSent(520);
    tour.seeToast(text(2142));

    for (const sandbox::Deed task : {sealRefresh, sealing, planting}) {
        goToTask(tour, task);
        tour.expectSent(500);
        tour.expect(ForbiddanceMainLayer::live() && !HelperLayer::live(), "the forbidden art has taken the hub's place");
        tour.tap("close");
    }

    goToTask(tour, quizAnswer);
    tour.see("每日答题（剩余10次）");
    openHub(tour, eHelpTabType::dailyTasks);
    tour.see("42");  // the purchase has earned its liveness
}

void guildPage(Tour& tour)
{
    tour.enterAsNewRole([](sandbox::Role& role) { role.modules = {15, 25}; });
    tapTile(tour, GuildActivity::prayer);
    tour.see(text(11066));
    tour.expect(MapScene::currentMapData->id == 1, "no tile takes a tap");
    tour.picture("without a guild");
    tour.tap(text(3006));
    tour.expectSent(602, 2);
    tour.see(text(12053));

    tour.loseConnection();
    tour.enterAsVeteran();
    openHub(tour, eHelpTabType::guild);
    tour.seeNo(text(11066));
    for (const int description : {11056, 11058, 11062, 12382, 1183}) tour.see(text(description));
    tour.picture("guild activities");
    tapTile(tour, GuildActivity::prayer);
    tour.waitUntil("he is on the guild's map", [] { return MapScene::currentMapData->id == 401; });
    tour.waitFor(text(11052));
    tour.tap(text(11067));
    tour.settle();
    tapTile(tour, GuildActivity::prayer);
    tour.see(text(11052));
    tour.expect(!HelperLayer::live(), "on the guild's map the prayer takes the hub's place");
}

}  // namespace

TourParts hubParts()
{
    return {{"activity-quiz", quiz},      {"activity-welfare", welfare},  {"activity-arena", arena},
            {"activity-boss", worldBoss}, {"activity-daily", dailyTasks}, {"activity-ways", waysToTheTasks},
            {"activity-guild", guildPage}};
}

}  // namespace desktop
