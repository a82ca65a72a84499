// The friends window: adding and deleting, what a friend wears, and flowers.
#include "Components/buttons/UICheckBox.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "items/shops/UIShopItemTips.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/friends/UIAddFriend.h"
#include "mainui/friends/UIFlower.h"
#include "mainui/friends/UIRelation.h"
#include "mainui/screen/IconButton.h"
#include "mainui/screen/MainUiLayer.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/mainui/players.h"

namespace desktop {

using namespace zav;
using sandbox::kSamplePlayers;
using sandbox::SamplePlayer;

namespace {

// The veteran's friends are the second to the fourth; the last one has added him.
const SamplePlayer &kStranger = kSamplePlayers[0], &kClosest = kSamplePlayers[1], &kOffline = kSamplePlayers[2],
                   &kThird = kSamplePlayers[3], &kAngler = kSamplePlayers[4], &kAdmirer = kSamplePlayers[5];

std::string rowOf(const SamplePlayer& player) { return std::string("row of ") + player.name; }
void seeDetails(Tour& tour, const SamplePlayer& player) { tour.see(text(4027, player.prestige)); }

void addByName(Tour& tour, std::string_view name)
{
    tour.tap(text(2422));
    tour.tap("friend's name");
    tour.type(std::string(name) + " ");  // as a keyboard completes it
    tour.tap(text(2405));
    tour.expectSent(request(281).u8(1).text(name));
}

void friends(Tour& tour)
{
    tour.enterAsVeteran();
    const IconButton& button = MainUiLayer::live()->button(MainButton::friends);
    tour.command("befriend 4");
    tour.expect(button.isBlinking(), "the friends button blinks");
    pressButton(tour, MainButton::friends);
    for (uint16_t list : {280, 285, 288}) tour.expectSent(list);
    tour.expectSent(request(283).u64(kClosest.id));
    tour.expect(!button.isBlinking(), "it has stopped");
    seeDetails(tour, kClosest);
    tour.see("2+");
    tour.seeNo(text(2421));
    tour.picture("friends");

    tour.tap("FriendMsg");
    tour.see(text(2402, kAngler.name));
    tour.picture("a notice");
    tour.tap(text(3103));
    tour.tap("FriendMsg");
    tour.tap(text(2403));
    tour.expectSent(request(281).u8(1).text(kAdmirer.name));
    tour.seeToast(text(2408));
    tour.see(rowOf(kAdmirer));
    tour.seeNo("FriendMsg");
    seeDetails(tour, kClosest);

    tour.tap(text(2420));
    tour.timesSent(286);
    tour.tap(rowOf(kThird));
    tour.expectSent(request(286).u64(kThird.id));
    tour.seeNo("AddFriend");
    tour.tap(rowOf(kStranger));
    tour.picture("nearby");
    tour.tap("AddFriend");
    tour.expectSent(request(281).u8(0).u64(kStranger.id));
    tour.seeToast(text(2408));
    tour.seeNo("AddFriend");
    tour.tap(text(2423));
    tour.tap(text(2423));
    tour.expectSent(285);
    tour.seeToast(text(2407));
    seeDetails(tour, kStranger);
    tour.tap(text(2419));
    tour.expectSent(request(283).u64(kStranger.id));

    tour.tap(text(2422));
    tour.tap(text(2405));
    tour.seeToast(text(2406));
    tour.tap(text(8009));
    addByName(tour, "无名氏");
    tour.seeToast(text(2409));
    tour.picture("add by name");
    tour.tap(text(8009));
    addByName(tour, kAngler.name);
    tour.seeToast(text(2408));
    tour.expect(!UIAddFriend::live(), "the box has closed");

    tour.tap(rowOf(kThird));
    tour.tap(text(8181));
    tour.tap(text(1021));
    tour.expectNotSent(282);
    tour.tap(text(8181));
    tour.onServer([](sandbox::Visit& visit) { visit.send(292).u64(kClosest.id).u8(33); });
    seeDetails(tour, kThird);
    tour.picture("the question before deleting");
    tour.tap(text(1020));
    tour.expectSent(request(282).u64(kThird.id));
    tour.seeNo(rowOf(kThird));

    tour.drag(tour.at(rowOf(kAngler)), tour.at(rowOf(kStranger)));
    tour.turn(1);
    tour.tap(rowOf(kOffline));
    tour.see(text(2424));
    tour.picture("one who is offline");
    tour.tap(text(12049));
    tour.see<ChatLayer>();
    tour.expect(!UIRelation::live() && g_MainUiData.whisperTarget() == kOffline.name, "the chat has taken over");
}

void equipment(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::friends);
    tour.tap(text(2426));
    tour.expectSent(request(284).u64(kClosest.id).u8(0));
    tour.see("Lv.32");
    tour.picture("her own role");

    tour.tap("赤鳞甲");
    tour.see<UIShopItemTips>();
    tour.seePart("(+14)");
    tour.picture("an item");

    const engine::Point figure = tour.at("Lv.32") - engine::Point{-40, 120};
    tour.tap("Lv.32");
    tour.drag(figure, figure - engine::Point{60, 0});
    tour.turn(0.2f);
    tour.see("小桃");
    tour.expect(!tour.find<UIShopItemTips>(), "the tip has gone");
    tour.picture("a partner");

    tour.tap(rowOf(kThird));
    tour.expectSent(request(284).u64(kThird.id).u8(0));
    tour.see("Lv.23");
    tour.tap(text(8038));
    seeDetails(tour, kClosest);

    tour.tap(text(2420));
    tour.tap(text(2426));
    tour.expectSent(request(287).u64(kStranger.id));
    tour.see("Lv.27");
}

void give(Tour& tour, int level)
{
    tour.tap("gift " + toString(level + 1));
    tour.expectSent(request(310).u64(kClosest.id).u8(unsigned(level)));
    tour.seeToast(text(2413));
}

void flowers(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.gold = 70;
        role.silver = 2500;
    });
    const PlayerVO& hero = PlayerDataProxy::getPlayer();
    pressButton(tour, MainButton::friends);
    tour.tap("Flower");
    for (uint16_t code : {315, 314, 313, 312}) tour.expectSent(code);
    tour.see(text(2385, 100));
    tour.picture("giving");

    give(tour, 0);
    tour.see(text(2400, text(5070), hero.name, 1));
    tour.see(text(2393, 10));
    tour.tap("gift 3");
    tour.seeToast(text(5091, 6));

    tour.tap("gift 2");
    tour.tap(*tour.see<UICheckBox2>().control());
    tour.picture("the question about gold");
    tour.tap(text(1020));
    tour.expectSent(request(310).u64(kClosest.id).u8(1));
    tour.seeToast(text(2413));
    give(tour, 1);
    give(tour, 1);
    tour.tap("gift 2");
    tour.seeToast(text(20010));
    give(tour, 0);
    tour.expect(hero.gold == 10 && hero.silver == 500, "each gift was paid once");
    tour.tap("gift 1");
    tour.seeToast(text(2399));
    tour.expectNotSent(310);
    tour.picture("no gift is left");

    tour.tap(text(12429));
    tour.see(text(2385, 11));
    tour.tap("claim 2");
    tour.expectSent(request(311).u8(1));
    tour.seeToast(text(2416));
    tour.tap(text(2058));
    tour.expectNotSent(311);
    tour.picture("my flowers");

    tour.tap(text(11067));
    tour.see("gift 1");
    tour.tap(text(2420));
    tour.expect(!UIFlower::live(), "another tab closes the flowers");

    tour.tap("close");
    tour.command("nextday");
    tapTile(tour, ePromotionType::flowers);
    tour.see(text(2392, 5));
    tour.see(text(2058));
    tour.picture("alone");
    tour.tap(text(11067));
    tour.expect(!UIFlower::live(), "alone, it has no other page");
}

}  // namespace

TourParts friendsParts() { return {{"mainui-friends", friends}, {"mainui-equipment", equipment}, {"mainui-flowers", flowers}}; }

}  // namespace desktop
