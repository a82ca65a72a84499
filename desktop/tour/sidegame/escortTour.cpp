// Escorts: the hero's own, robbing others, the guild's help; and the sealing of the demon.
#include "Components/buttons/UICheckBox.h"
#include "Components/questions/SubmitTipWindow3.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/StartLogin.h"
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "sidegame/escort/ChooseConvoyTask.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/ConvoyMainLayer.h"
#include "sidegame/escort/ConvoyTipsShow.h"
#include "sidegame/escort/convoyLooks.h"
#include "sidegame/escorthelp/ConvoyTaskListLayer.h"
#include "sidegame/sealdemon/GolemLayer.h"
#include "sidegame/sealdemon/GolemReward.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr int kYes = 1020;

void enterHall(Tour& tour)
{
    tapTile(tour, eWorldActivityType::escort);
    tour.see<ConvoyMainLayer>();
    tour.expectSent(request(700).u32(1));
    tour.expectSent(708);
    tour.expectSent(1106);
}

void payFor(Tour& tour, const std::string& button, uint16_t code)
{
    const uint32_t gold = hero().gold;
    tour.tap(button);
    tour.see<SubmitTipWindow3>();
    tour.expectNotSent(code);
    tour.tap(text(kYes));
    tour.expectSent(code);
    tour.expect(hero().gold < gold, "it has cost gold");
}

void startTask(Tour& tour)
{
    tour.tap("开始护送");
    tour.expectSent(702);
    tour.see("护送中");
}

void ownEscort(Tour& tour)
{
    tour.enterAsVeteran();
    enterHall(tour);
    tour.picture("the hall, with yesterday's log");

    tour.tap("领取任务");
    tour.see<ChooseConvoyTask>();
    payFor(tour, "刷新任务", 701);
    tour.expect(g_Convoy.refreshCount == 1, "the next question knows the next price");
    tour.picture("the chooser");
    StartLogin::setPayWinInfo(payTypeOf(AlertGoldType::refreshConvoys, {}), true);
    tour.tapTwice("刷新任务");
    tour.expectSent(701);
    payFor(tour, "直取S级", 710);
    tour.expect(g_Convoy.curTaskLevel == kBestTaskLevel, "the best task is offered");
    startTask(tour);
    tour.picture("on the road");

    const unsigned seconds = g_Convoy.taskRemainTime.left();
    payFor(tour, "加速", 705);
    tour.seeToast("镖车加快了脚步");
    tour.expect(g_Convoy.taskRemainTime.left() + 60 <= seconds, "a minute is saved");
    const uint32_t silver = hero().silver;
    const ConvoyRewards pay = g_Convoy.rewards;
    payFor(tour, "立即完成", 706);
    tour.seeToast(text(8199, pay.silver, pay.fame));
    tour.expect(hero().silver == silver + pay.silver, "the escort is paid");

    // The second one meets a robber half way.
    tour.tap("领取任务");
    startTask(tour);
    const ConvoyRewards whole = g_Convoy.rewards;
    tour.command("skip " + std::to_string(g_Convoy.taskRemainTime.left() / 2 + 2));
    tour.expect(g_Convoy.rewards.silver < whole.silver, "the robber has taken his share");
    tour.see(std::to_string(g_Convoy.rewards.silver));
    tour.expect(g_Convoy.logQueue.back().kind == ConvoyLog::Kind::wasRobbed, "the log tells of him at once");
    tour.command("skip 600");
    tour.seePart("护送完成");
    tour.waitOutToast();
    tour.see("可护送:1次");
    tour.picture("a full log");
    tour.tap("close");
    tour.settle();
    tour.expectSent(717);
}

void turnPage(Tour& tour, const std::string& button)
{
    for (int drags = 0; drags < 3 && !tour.sees(button); ++drags) {
        const Point top = tour.at("隐藏D级") - Point{0, 40};
        tour.drag(top - Point{0, 150}, top);
        tour.turn(0.6f);
    }
    tour.tap(button);
    tour.expectSent(700);
}

void robbing(Tour& tour)
{
    tour.enterAsVeteran();
    enterHall(tour);

    tour.tap("portrait of 铁算盘");
    tour.see<ConvoyTipsShow>();
    tour.picture("who he is");
    tour.tap(tour.at("可护送:3次"));
    turnPage(tour, "下一页");
    tour.see("南山樵夫");
    tour.tap(tour.see<UICheckBox2>().toWorld(Point{0, 0}));
    tour.seeNo("南山樵夫");
    turnPage(tour, "上一页");

    tour.tap("rob 竹影清风");
    tour.seePart("真的要抢夺吗");
    tour.picture("he is no stranger");
    tour.tap(text(kYes));
    tour.see("镖主：竹影清风");
    tour.picture("the confirmation");
    tour.tap("独自抢夺");
    tour.turn(1);
    tour.expectSent(request(703).u64(800001).u8(0).u8(0));
    finishBattle(tour);
    tour.see("可抢夺:3次");
    tour.picture("cooling down");
    payFor(tour, text(20007), 704);
    tour.seeNo("冷却");

    tour.tap("rob 一苇渡江");
    tour.tap("分身助战");
    tour.expectSent(request(703).u64(800060).u8(1).u8(0));
    finishBattle(tour);
    tour.command("skip 400");
    tour.seeNo("冷却");
    tour.tap("rob 一苇渡江");
    tour.see("免费分身还剩0次");
    payFor(tour, "分身助战", 703);
    finishBattle(tour);

    for (int drags = 0; drags < 3 && !tour.sees(text(11014)); ++drags) {
        const Point top = tour.at("护送日志") - Point{0, 25};
        tour.drag(top, top - Point{0, 60});
        tour.turn(0.6f);
    }
    tour.tap(text(11014));
    tour.expectSent(715);
    finishBattle(tour);

    tour.tap("仇人");
    tour.expectSent(707);
    tour.picture("enemies");
    tour.tapTwice("delete 红泥小炉");
    tour.expectSent(request(712).u64(800055));
    tour.seeNo("delete 红泥小炉");
}

void helping(Tour& tour)
{
    tour.enterAsVeteran();
    enterHall(tour);
    tour.tap("领取任务");
    tour.tap("家族求援");
    tour.expectSent(request(1101).u8(0));
    tour.see("已向家族求援");
    tour.see("2400");  // all that it pays
    tour.picture("waiting for help");
    tour.pass(6);
    tour.tap("现在出发");
    tour.see("晚舟援护");
    tour.tap("close");

    tapTile(tour, GuildActivity::escortHelp);
    tour.see<ConvoyTaskListLayer>();
    tour.expectSent(1100);
    tour.expectSent(1105);
    tour.picture("who asks for help");
    tour.tap("help 半盏茶");
    tour.expectSent(request(1102).u64(800004));
    tour.see("镖主：半盏茶");
    tour.seeNo("help 晚舟");
    tour.pass(11);
    tour.see("檐下燕");
    tour.picture("helping");
    tour.tap("help");
    tour.seePart(text(20021));
    tour.picture("how it works");
    tour.tap(Point{5, 5});
    tour.pass(200);
    tour.waitOutToast();
    tour.see("help 晚舟");
}

void sealing(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, GuildActivity::sealDemon);
    tour.see<GolemLayer>();
    tour.expectSent(625);
    tour.turn(0.5f);
    tour.picture("six are seated");
    tour.tap("join the seal");
    tour.expectSent(Request(626, 0).u8(0));
    tour.turn(1.5f);
    tour.seeNo("join the seal");
    payFor(tour, "召唤帮手", 626);
    tour.turn(1.5f);
    tour.picture("one is missing");

    const uint32_t prestige = hero().shengwan;
    tour.waitUntil("the seal closes", [] { return GolemLayer::live()->sealing(); });
    tour.turn(3.3f);
    tour.snapshot("the seal closes");
    tour.waitUntil(
        "the result", [&] { return tour.find<GolemReward>() != nullptr; }, 15);
    tour.picture("the result");
    tour.expect(hero().shengwan > prestige, "he is rewarded");
    tour.pass(8);
    tour.seeNo("封魔成功");
    tour.see("join the seal");
}

}  // namespace

TourParts escortParts()
{
    return {{"sidegame-escort", ownEscort},
            {"sidegame-escort-robbing", robbing},
            {"sidegame-escort-help", helping},
            {"sidegame-seal-demon", sealing}};
}

}  // namespace desktop
