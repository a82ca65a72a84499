// Tasks from their NPC to their reward, the task window, and the festivals of the guild's territory.
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/map/taskSteps.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskPanel.h"
#include "sandbox/server/Visit.h"

namespace desktop {

using namespace zav;

namespace {

void tapNpc(Tour& tour, const char* npc)
{
    tour.tap(npc);
    tour.waitUntil(
        "the hero talks to him", [] { return DialogPanel::live() != nullptr; }, 20);
}

void firstTask(Tour& tour)
{
    enterAtTask(tour, 1, 1);
    tour.see("taskIconB");
    tour.picture("the icon shows the elder");
    followTaskIcon(tour);
    tour.expect(tour.timesSent(12) > 0, "the server hears of the walk");
    tour.turn(0.3f);
    tour.picture("what the elder offers");
    tour.tap("[主] 初来乍到 (可接受)");
    tour.see("山道上多亏了你！先去见见铁匠老陈吧，他的铺子就在东边。");
    tour.see("银币");
    tour.picture("his talk and the rewards");
    tour.tap("我这就去");
    tour.expect(tour.expectSent(56).u32() == 1, "task 1 is taken");
    tour.waitUntil("the elder has nothing more to say", [] { return !DialogPanel::live(); });

    tour.seeNo("taskIconB");
    followTaskIcon(tour);
    tour.see("taskIconA");
    tour.see("购买装备");
    tour.picture("a task and a function");
    tour.tap("[主] 初来乍到 (已完成)");
    const uint32_t silver = PlayerDataProxy::getPlayer().silver;
    tour.tap("请多指教");
    tour.expectSent(57);
    tour.expect(PlayerDataProxy::getPlayer().silver == silver + 500, "the silver is paid");
    tour.expect(PlayerDataProxy::getPlayer().level == 2, "the hero has grown");
    tour.see("银币+500");
    tour.turn(0.45f);
    tour.snapshot("the rewards rise");

    tour.waitUntil("the smith has nothing more to say", [] { return !DialogPanel::live(); });
    followTaskIcon(tour);
    tour.tap("[主] 赶走山贼 (可接受)");
    tour.tap("交给我吧");
    tour.waitUntil("the dialogue closes", [] { return !DialogPanel::live(); });
    tour.see("竹林小径");
    tour.turn(2);
    tour.picture("the icon shows the copy");
}

void taskWindow(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.x = 35; });
    tour.command("crowd 0");
    tapNpc(tour, "榜文先生");
    tour.tap("查看任务");
    tour.see("找驼铃城主交付任务");
    tour.seeNo("放弃任务");
    tour.tap("[支] 狼皮手套");
    tour.see("进度：2/5");
    tour.picture("tasks that were taken");
    tour.tap("放弃任务");
    tour.expectSent(request(58).u32(8));
    tour.seeNo("[支] 狼皮手套");

    tour.tap("可接任务");
    tour.see("等级不足，暂时无法接受");
    tour.seeNo("前往");
    tour.picture("a task for later");
    tour.tap("[支] 狼皮手套");
    tour.see("找铁匠老陈接受任务");
    tour.picture("tasks to be taken");
    tour.tap("前往");
    tour.waitFor("[支] 狼皮手套 (可接受)", 20);
    tour.expect(!TaskPanel::live(), "the window has closed");
}

void festivals(Tour& tour)
{
    enterGuildTerritory(tour);
    tour.expectSent(11);
    tour.turn(2);  // the banner goes
    tapNpc(tour, "庆典司仪");
    tour.see("36800");
    tour.see("圣诞期间已消费1280金币");
    tour.see("50000");  // the next stage
    tour.picture("the herald");
    tour.tap("圣诞期间已消费1280金币");
    tour.see("VIP特权");
    tour.tap("close");

    tapNpc(tour, "月下琴师");
    tour.tap("一同赏月");
    tour.see("6/10");
    tour.picture("the blue moon");
    tour.doubleTap("赏月");
    tour.expectSent(5000);
    tour.see("体力+21");
    tour.see("7/10");
    tour.turn(0.6f);
    tour.snapshot("the red moon");
    tour.pass(3);
    tour.see("8/10");
    tour.tap("赏月");
    tour.expectNotSent(5000);
    tour.tap("关闭");

    // The way to a task of his town leads home at once, and on to the NPC.
    findTask(tour, 9);
    tour.waitFor("[日] 今日修行 (可接受)", 30);
    tour.expectSent(request(11).u32(1).u32(0));
}

}  // namespace

TourParts tasksParts()
{
    return {{"map-first-task", firstTask}, {"map-task-window", taskWindow}, {"map-festivals", festivals}};
}

}  // namespace desktop
