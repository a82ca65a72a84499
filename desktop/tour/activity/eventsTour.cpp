// The scripts' activity page with the sign-in, the seven days, and the activity centre.
#include "activity/centre/TipsShow.h"
#include "activity/events/Activity.h"
#include "activity/recharge/RechargeItemTips.h"
#include "core/Door.h"
#include "core/config/MapTables.h"
#include "core/data/RewardVO.h"
#include "core/ui/PopUpManager.h"
#include "desktop/tour/activity/hands.h"
#include "login/pageAddresses.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/activity/payments.h"

namespace desktop {

using namespace engine;
using namespace recharge;
using namespace zav;

namespace {

void signIn(Tour& tour)
{
    Activity::todayShowedSignIn = false;
    tour.enterAsNewRole([](sandbox::Role& role) { role.level = 2; });
    tour.see("day1");
    tour.picture("the page opens by itself");
    tour.tap("day3");
    tour.expectNotSent(440);
    tour.seePart("药师婆婆");
    tour.tap("day3");

    tour.doubleTap("day1");
    tour.expectSent(request(440).u8(1));
    tour.see(text(52002, 1));
    tour.picture("signed");
    tour.tap(text(1020));
    tour.tap("day1");
    tour.expectNotSent(440);
    tour.see(text(52003, 1));
    tour.tap(text(1020));
    tour.tap("pay1");
    tour.tap("Pay");
    tour.see("VIP 1");
    tour.tap("close");

    const uint32_t gold = hero().gold;
    tour.tap("day1");
    tour.expectSent(request(440).u8(1));
    tour.see(text(52004));
    tour.expect(hero().gold == gold + 20, "the second half has come");
    tour.picture("topped up");
    tour.tap(text(1020));
    tour.tap("day1");
    tour.expectNotSent(440);
    tour.command("nextday");
    tour.picture("the next day");
    tour.tap("day2");
    tour.expectSent(request(440).u8(2));
}

void scriptPage(Tour& tour)
{
    tour.enterAsVeteran();
    tour.tap("活动");
    tour.tap("giftsTab");
    tour.tap("gift1");
    tour.see("沙金");
    tour.picture("a package");
    tour.tap(text(3103));
    tour.tap("gift2");
    tour.see(text(12355));
    tour.picture("a package with a holy weapon");
    tour.tap("gift3");
    tour.seeNo(text(12355));
    tour.seePart("甲片");
    tour.tap("giftsTab");
    tour.tap("gift4");
    tour.see<RechargePartnerTips>();
    tour.picture("a partner's picture");
    tour.tap("chestsTab");
    tour.seeNo("chest1");  // that touch has only closed the picture
    tour.tap("chestsTab");
    const uint64_t silver = hero().silver;
    tour.tap("chest1");
    tour.see("木匣里有300银币");
    tour.expect(hero().silver == silver + 300, "it is his");
    tour.picture("the chests");
    tour.tap("recharge");
    tour.seeNo("activityPage");
    tour.see("pay1");
    tour.tap("close");

    openDoor(Door::activityPage, 1);
    tour.expect(distance(tour.at("web"), tour.at(getActivityURL() + "&type=1")) < 2, "the web page lies in its frame");
}

void tips(Tour& tour)
{
    tour.enterAsVeteran();
    Node& stage = *PopUpManager::addPopUp(make<Layer>());
    tour.settle();
    const Size screen = stage.size();
    stage.add(RechargeItemTips::ofReward({60, 240}, RewardVO{.type = 2, .value = 1003}, 1));
    const Node* cornered = stage.add(RechargeItemTips::ofReward({screen.width - 20, 20}, RewardVO{.type = 0, .count = 500}, 5));
    tour.see(text(12597, 500));
    tour.expect(cornered->bounds().right() <= screen.width && cornered->bounds().bottom() >= 0, "a tip stays on the screen");
    stage.add(make<RechargeItemTips>(Point{200, 240}, "绝世神器匣", 3022u));
    stage.add(RechargeItemTips::ofReward({330, 240}, ActRewardTpl{0, 3, 0, 80, "镇上人人都认得你", "一点名气"}, 3));
    tour.see("一点名气");
    stage.add(make<SignRewardNode>(ActRewardTpl{0, 1, 0, 250'000, ""}), {120, 120});
    tour.see("25万");
    tour.picture("text tips and a plain reward");
    tour.tap(Point{120, 120});
    tour.seeNo(text(12597, 500));
}

void sevenDays(Tour& tour)
{
    tour.enterAsVeteran();
    tour.open("seven days");
    tour.turn(0.7f);
    tour.see("7_eff_3");
    tour.picture("the third day");
    swipe(tour, "effectContainer", -60);
    tour.see("7_eff_4");
    tour.expect(!isOn(tour, text(2057)), "a day to come cannot be claimed");
    swipe(tour, "effectContainer", 60);
    tour.seeNo("7_eff_4");

    tour.doubleTap(text(2057));
    tour.expectSent(request(1014).u8(3));
    tour.see("金币×50");
    tour.turn(0.6f);
    tour.see("7_eff_2");
    tour.picture("claimed, and on to the day that was missed");
    tour.tap(text(2057));
    tour.expectSent(request(1014).u8(2));
    tour.pass(3);
    tour.see("7_eff_4");
    tour.command("nextday");
    tour.tap(text(2057));
    tour.expectSent(request(1014).u8(4));
    tour.pass(3);
    swipe(tour, "effectContainer", 60);
    tour.expect(!isOn(tour, text(2059)), "a day is claimed once");
    tour.tap("closeBtn");
    tour.seeNo("effectContainer");
}

void centre(Tour& tour)
{
    tour.enterAsNewRole();
    tour.open("activity centre");
    tour.expect(!isOn(tour, text(2057)), "there is nothing to claim before a recharge");
    tour.tap("银币");
    tour.see<TipsShow>();
    tour.picture("the first recharge");
    tour.tap("赤鳞甲");
    tour.seePart("甲片");
    tour.tap(text(12338));
    tour.onServer([](sandbox::Visit& visit) { creditPayment(visit, 4); });
    tour.seePart("您已累计充值");  // the guide's tip has closed the window
    tour.turn(2);
    tour.open("activity centre");
    tour.tap(text(2057));
    tour.expectSent(442);
    tour.see(text(2058));

    tour.tap(text(12339));
    tour.picture("the rebate");
    tour.tap("claim1");
    tour.expectSent(request(443).u8(1));
    tour.see(text(12341, "2万"));
    tour.pass(3);
    tour.tap("流水印");
    tour.picture("the next card, and the tip of a mark");
    swipe(tour, "充值大礼包", -60);
    tour.tap("兽魂");
    tour.see(text(12360));
    tour.picture("the tip of something rare");
    swipe(tour, "充值大礼包", -60);
    tour.expect(!isOn(tour, "claim4"), "1380 gold do not reach the fourth tier");
    tour.see("石磐");
    tour.picture("a tier with a partner");

    tour.tap("每日宝匣");
    tour.see("chest2");
    tour.picture("a page of the scripts");
    tour.tap(text(12349));
    tour.see(getActivityURL());
    tour.picture("the activities");
    tour.tap(text(12350));
    tour.see(getAnnouncementURL());
    tour.tap(text(12348));
    tour.seeNo(getAnnouncementURL());
    tour.tap("rechargebutton");
    tour.seeNo(text(12348));
    tour.see("pay1");
}

}  // namespace

TourParts eventsParts()
{
    return {{"activity-events-sign-in", signIn},
            {"activity-events-page", scriptPage},
            {"activity-events-tips", tips},
            {"activity-events-seven-days", sevenDays},
            {"activity-events-centre", centre}};
}

}  // namespace desktop
