// Paying money, the VIP levels and their gift bags, the first gift, the accumulated recharge, and gift cards.
#include "activity/recharge/RechargeNewLayer.h"
#include "core/text/Language.h"
#include "desktop/tour/activity/hands.h"
#include "engine/ui/EditBox.h"
#include "items/bag/PlayerItemsManager.h"
#include "mainui/screen/IconButton.h"
#include "mainui/screen/MainUiLayer.h"
#include "sandbox/World.h"

namespace desktop {

using namespace engine;
using namespace recharge;
using namespace zav;

namespace {

IconButton& icon(MainButton which) { return MainUiLayer::live()->button(which); }

void firstPayment(Tour& tour)
{
    tour.enterAsNewRole([](sandbox::Role& role) { role.level = 12; });
    tour.tap(icon(MainButton::firstRecharge));
    tour.picture("the first gift is offered");
    tour.tap(text(12344));
    tour.see("VIP 0");
    tour.see(text(2370, 60));
    tour.picture("the recharge page");
    tour.seeNo("pay7");

    tour.tap("pay2");
    tour.seePart("310金币\n30.00");
    tour.picture("the practice payment");
    tour.tap("Cancel");
    tour.expect(hero().gold == 300 && hero().rechargeGold == 0, "a bill that is not paid brings nothing");

    tour.tap("pay3");
    tour.tap("Pay");
    tour.see(text(2370, 280));
    tour.see("720/1000");
    tour.expect(hero().gold == 300 + 2 * 720 && hero().vipLevel == 2, "the first payment brings its gold twice");
    tour.expect(tour.world().web.requests("getbillno").size() == 2, "each tap has made one bill");
    tour.expect(!tour.logged("account=") && !tour.logged("userid="), "the log does not say whose bill it is");
    tour.seeNo("11800金币");
    tour.picture("the bar has grown");

    tour.tap(text(2357));
    tour.expectSent(954);
    tour.picture("a level without a gift bag");
    swipe(tour, text(2374), 80);
    tour.picture("the first level");
    tour.tap("VIP1礼包");
    tour.see(text(2349, 30000));
    tour.picture("what the bag holds");
    tour.tap(text(3103));
    tour.tap("gift1");
    tour.tap(text(1020));
    tour.expectSent(request(955).u8(1));
    tour.seeToast(text(2351, 1));
    tour.expect(!isOn(tour, "gift1") && g_ItemsManager.getNumByItemId(1811) == 1, "it was bought, and is sold once");
    tour.tap("close");

    tour.settle();
    tour.tap(icon(MainButton::firstRecharge));
    tour.doubleTap(text(2057));
    tour.expectSent(442);
    tour.see(text(2058));
    tour.turn(0.4f);
    tour.picture("the first gift is claimed");
    tour.tap("close");
    tour.settle();
    tour.expect(!icon(MainButton::firstRecharge).isShown(), "its icon has gone");

    tour.tap(icon(MainButton::recharge));
    tour.picture("after the first gift");
    tour.tap("vip_huodong");
    tour.see("activityPage");
    tour.expect(!RechargeNewLayer::live(), "the activity page has taken the window's place");
}

void highestLevel(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.vipLevel = 10;
        role.recharged = 230'000;
    });
    tour.open("VIP gifts");
    tour.see(text(2375, "20万"));
    tour.seeNo(text(2368));
    swipe(tour, text(2376), -80);
    tour.expect(isOn(tour, "gift10"), "the last page stays in view");
    tour.picture("the highest level");

    tour.tap(text(2369));
    const Point cell = tour.at("1380金币");
    tour.drag(cell, cell + Point{0, 110});
    tour.turn(1);
    tour.see("998.50￥");
    tour.picture("the pay level of VIPs");
    tour.tap("close");

    tour.open("possible drops");
    tour.see(text(12596));
    tour.picture("a list of items");
    tour.tap(tour.at(text(2349, 1)) - Point{50, 0});  // the last one is a package
    tour.see("银票");
}

void accumulated(Tour& tour)
{
    tour.enterAsVeteran();
    tour.tap(icon(MainButton::rechargeRewards));
    tour.see("2");
    tour.seeNo("claim1");
    tour.expect(isOn(tour, "claim3") && !isOn(tour, "claim4"), "1200 gold reach the third tier");
    tour.picture("two days are left");

    tour.command("skip 140400");
    tour.seePart("09:59:");
    tour.doubleTap("claim2");
    tour.expectSent(request(443).u8(2));
    tour.see("精铁×8");
    tour.picture("what a tier has brought");
    tour.tap(text(1020));
    tour.seeNo("claim2");
    tour.picture("the last day");

    tour.tap(text(2357));
    tour.see("gift5");
    tour.tap("close");
    tour.command("skip 35980");
    tour.expect(icon(MainButton::rechargeRewards).isShown(), "the icon stays to the end");
    tour.pass(20);
    tour.expect(!icon(MainButton::rechargeRewards).isShown(), "the icon goes with the last second");
}

void redeem(Tour& tour, const std::string& card)
{
    tour.see<EditBox>().setText("");
    tour.tap("card");
    tour.type(card + "\n");
    tour.tap(text(1020));
}

void giftCard(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.mapId = 2; });
    const uint32_t silver = hero().silver;
    tour.tap("礼品使者");
    tour.waitFor(text(2379));
    tour.tap(text(1020));
    tour.seeToast(text(2380));
    redeem(tour, "A1&B2");
    tour.seeToast(text(2381));
    tour.picture("the gift card");

    tour.world().web.fail("exchangegift", sandbox::Fault::notFound, 1);
    tour.tap(text(1020));
    tour.seeToast(text(12191));
    redeem(tour, "PRACTICE");
    tour.seeToast(text(2348));
    tour.seeNo(text(2379));
    tour.expect(hero().silver == silver + 88'000, "the card has brought its silver");

    tour.tap("礼品使者");
    tour.waitFor(text(2379));
    redeem(tour, "PRACTICE");
    tour.seeToast(text(2382));
    tour.expect(!tour.logged("PRACTICE") && !tour.logged("signcode"), "neither card nor sign code is logged");
}

}  // namespace

TourParts rechargeParts()
{
    return {{"activity-recharge-pay", firstPayment},
            {"activity-recharge-top", highestLevel},
            {"activity-recharge-accumulated", accumulated},
            {"activity-recharge-card", giftCard}};
}

}  // namespace desktop
