// Dungeon copies: clearing one for a task, sweeping, and the elite ones.
#include "Components/lists/ScrollNumberPicker.h"
#include "Components/questions/confirmations.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/StartLogin.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/beforeTheReplies.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/map/taskSteps.h"
#include "desktop/tour/swipe.h"
#include "engine/scene/Director.h"
#include "map/guide/GameGuideController.h"
#include "map/scene/MapDataProxy.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskDataProxy.h"
#include "sandbox/server/Visit.h"

namespace desktop {

using namespace zav;

namespace {

// Both swipes start here. The point is worked out from the current screen on each call, so it
// follows a change of size.
engine::Point onTheCards() { return engine::director().center() + engine::Point{0, 40}; }

void copyTask(Tour& tour)
{
    enterAtTask(tour, 2, 2);
    followTaskIcon(tour);
    tour.tap("[主] 赶走山贼 (可接受)");
    tour.tap("交给我吧");
    tour.waitUntil("the dialogue closes", [] { return !DialogPanel::live(); });
    followTaskIcon(tour);
    // The second field tells the two kinds of copies apart: 0 for the ordinary ones here, 1 for
    // the elite ones in elite().
    tour.expectSent(request(20).u32(1).u8(0));
    tour.see("目标");
    tour.see(getGuideDes(3));
    tour.picture("the first copy is open");
    // A double tap must pay for one entry. The vigour of 195 checked at the end would be lower if
    // both taps had counted.
    tour.doubleTap("竹林小径");
    tour.expectSent(request(11).u32(101).u32(101));

    fightThroughCopy(tour);
    tour.seeNo("task icon");
    tour.expect(TaskDataProxy::isInState(2, taskReached), "enough bandits are beaten");
    tour.waitFor("072");
    tour.see("超强实力，无人能敌！");
    tour.picture("the score");
    openChest(tour, "the chest has fallen");
    tour.see("回春丹");
    tour.picture("what lies in the chest");
    // Read before the chest is confirmed, so that its 500 silver can be measured as a gain.
    const uint32_t silver = hero().silver;
    tour.tap("确定");
    tour.expectSent(62);
    waitForMap(tour, 1);
    tour.expect(hero().silver == silver + 500 && hero().phyPower == 195, "the chest is taken and the entry paid");
    tour.see("hole");
    followTaskIcon(tour);
    tour.tap("[主] 赶走山贼 (已完成)");
    tour.see(getGuideDes(4));
    tour.tap("举手之劳");
    tour.see("activityPage");
}

void buyingVigour(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.vigour = 3;
        role.vipLevel = 2;  // three purchases a day
    });
    const uint32_t gold = hero().gold;
    findTask(tour, 8);
    tour.waitFor("目标", 20);
    tour.tap("购买");
    tour.see("今日还可购买3次");
    tour.picture("the offer");
    tour.tap("取消");
    // Declining sends nothing and uses up no purchase: all three are still to be had in the loop
    // below.
    tour.expectNotSent(520);
    for (const char* price : {"20金币", "20金币", "45金币"}) {
        tour.tap("购买");
        tour.see(price);
        // The second tap falls before the server has answered. It must not open another offer,
        // which is why no confirm button may be left afterwards.
        beforeTheReplies(tour, [&] {
            tour.tap("确定");
            tour.tap("购买");  // the next one may cost more
        });
        tour.seeNo("确定");
        tour.expectSent(520);
        tour.seeToast(text(2142));
    }
    tour.seePart("体力 133 ");
    // The prices of the three rounds add up: 20 + 20 + 45 = 85. The purchase after them is refused
    // with a toast.
    tour.expect(hero().gold == gold - 85, "three purchases are paid");
    tour.tap("购买");
    tour.seeToast(text(2151));

    tour.command("nextday");
    // With this flag set, a tap buys at once without a question, so nothing but the button itself
    // stands between a double tap and paying twice. One purchase makes 85 + 20 = 105.
    StartLogin::setPayWinInfo(payTypeOf(AlertGoldType::buyVigour, {}), true);
    tour.doubleTap("购买");
    tour.expectSent(520);
    tour.expect(hero().gold == gold - 105, "a new day begins at the first price, and a double tap pays once");
}

void sweep(Tour& tour)
{
    // Pays for exactly three runs at 5 each. Five runs would need 25 and are refused below.
    tour.enterAsVeteran([](sandbox::Role& role) { role.vigour = 15; });
    findTask(tour, 8);
    tour.waitFor("目标", 20);
    tour.picture("cleared copies");
    swipe(tour, onTheCards(), -100);
    tour.see("边境哨所");
    tour.picture("the second page");
    swipe(tour, onTheCards(), 100);

    tour.tap(tour.at("竹林小径") - engine::Point{0, 40});  // its own button
    auto& picker = tour.see<ScrollNumberPicker>();
    tour.see("需要体力：5");  // three more wolves are wanted, and one run has three
    tour.tap("03");
    tour.tap("05");
    tour.see("需要体力：25");
    tour.tap("开始");
    tour.seeToast("体力不足");
    tour.tap("03");
    tour.see("需要体力：15");
    tour.picture("three runs are chosen");
    tour.doubleTap("开始");
    tour.expectSent(request(26).u8(0).u32(101).u8(3).u8(0));
    tour.waitFor("1000");
    tour.tap("停止");  // before the second is over
    tour.expectSent(28);
    tour.see("经验 +40");
    tour.see("回春丹");
    // The run under way when the sweep was stopped still counts. Two runs cost 10 of the 15, and
    // the 5 that remain pay for one more, so the picker goes down to 1.
    tour.expect(picker.getvalue() == 1, "one run is left");
    tour.picture("stopped after two runs");
    tour.see("体力 5 (+0)");
    tour.expect(TaskDataProxy::isInState(8, taskReached), "the swept wolves count");
    tour.tap("回春丹");
    tour.seePart("药师婆婆的招牌");
    tour.picture("the tip of an item");
    // A touch in the corner, away from the tip, puts it away before the last run is started.
    tour.tap(engine::Point{5, 5});
    tour.tapTwice("开始");
    tour.waitFor("扫荡完成");
    tour.waitOutToast();
    tour.tap("close");

    // The last run has used up the remaining vigour. The copy must turn him away with a toast,
    // before any request to enter is sent.
    tour.tap("副本入口");
    tour.tap("废弃古墓");
    tour.seeToast("体力不足");
    tour.expectNotSent(11);
    tour.tap("购买");
    tour.tap("确定");
    tour.expectSent(520);
    tour.seeToast(text(2142));
}

void elite(Tour& tour)
{
    tour.enterAsVeteran();
    findTask(tour, 24);
    tour.see("目标");
    tour.expectSent(request(20).u32(1).u8(1));
    tour.picture("elite copies");
    tour.tap("驼铃城");
    tour.expectSent(request(20).u32(2).u8(1));
    tour.see("黄沙古道·精英");
    tour.seeNo("目标");
    tour.tap("青溪镇");

    tour.tap("扫荡");
    // Here one sweep covers the open copies of the town, so the request carries the town's number
    // where an ordinary sweep carries a copy's. The price shown falls as it goes: from 40 to 10
    // once three are done.
    tour.see("需要体力：40");
    tour.tap("开始");
    tour.expectSent(request(26).u8(1).u32(1).u8(1).u8(0));
    tour.waitFor("需要体力：10");
    tour.turn(0.4f);
    tour.snapshot("three are swept");
    tour.waitFor("扫荡完成");
    tour.waitOutToast();
    tour.tap("close");

    // Opens the elite copies anew through their tile. With the entries used up, the button to
    // sweep has given way to the one for a reset, and a tap on a copy sends nothing.
    tapTile(tour, eWorldActivityType::eliteCopies);
    tour.see("刷新");
    tour.seeNo("扫荡");
    tour.picture("no entries are left");
    tour.tap("竹林小径·精英");
    tour.expectNotSent(11);
    const uint32_t gold = hero().gold;
    tour.tap("刷新");
    tour.picture("the price of fresh entries");
    tour.tap("确定");
    tour.expectSent(request(29).u32(1));
    tour.expect(hero().gold == gold - 20, "the first reset of the day is paid");
    tour.see("扫荡");
    // The next reset costs 40 instead of 20. It is declined here, then done with the flag that
    // skips the question.
    tour.tap("刷新");
    tour.see("40金币");
    tour.tap("取消");
    StartLogin::setPayWinInfo(payTypeOf(AlertGoldType::resetCopy, {}), true);
    tour.tapTwice("刷新");
    tour.expectSent(29);
    tour.tap("竹林小径·精英");
    // The first number is the same as for the ordinary copy of this name; the second is 201
    // instead of 101 and marks the elite one.
    tour.expectSent(request(11).u32(101).u32(201));
}

void leaveHalfWay(Tour& tour)
{
    tour.enterAsVeteran();
    findTask(tour, 24);
    tour.tap("废弃古墓·精英");
    waitForMap(tour, 102);
    tour.see("guideArrow");
    tour.turn(2);
    tour.picture("the arrow points onward");

    // Walks toward the right edge in short steps until a fight begins. The limit keeps a hero who
    // meets nobody from walking forever.
    for (int taps = 0; !mapData().isInFight; ++taps) {
        tour.expect(taps < 20, "he meets a monster");
        tour.tap(engine::Point{engine::director().size().width - 40, 90});
        tour.turn(0.5f);
    }
    finishBattle(tour);
    tour.see("ninja soul");
    // The souls are in flight for a short time, so the moment of the snapshot matters.
    tour.turn(0.9f);
    tour.snapshot("souls fly to the hero");

    tour.tap("exit");
    tour.picture("the question before he leaves");
    tour.tap("取消");
    tour.expectNotSent(21);
    tour.tap("exit");
    tour.tap("确定");
    tour.expectSent(21);
    waitForMap(tour, 1);

    // Leaving before the end must not cost him the copy: it is still marked as his target and can
    // be entered again.
    findTask(tour, 24);
    tour.see("目标");
    tour.picture("his task lets him in once more");
    tour.tap("废弃古墓·精英");
    waitForMap(tour, 102);
}

}  // namespace

TourParts dungeonsParts()
{
    return {{"map-copy-task", copyTask},
            {"map-copy-leave", leaveHalfWay},
            {"map-vigour", buyingVigour},
            {"map-sweep", sweep},
            {"map-elite", elite}};
}

}  // namespace desktop
