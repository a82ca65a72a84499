// The guild: joining one, life as a member, founding and leading one, and the prayer.
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/guild/guildSteps.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/ui/TableView.h"
#include "guild/BadgeComponent.h"
#include "guild/FamilyData.h"
#include "guild/members/ColorPicker.h"
#include "guild/members/FamilyLayer.h"
#include "guild/prayer/PrayPopWindow.h"
#include "mainui/chat/ChatLayer.h"
#include "mainui/friends/UIEquip.h"
#include "map/guide/GameGuideController.h"
#include "sandbox/server/Visit.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void scrollToEnd(Tour& tour)
{
    auto& list = tour.see<TableView>();
    const Point low = list.toWorld({100, 20}), high = list.toWorld({100, 230});
    while (list.offset().y < -1) {
        tour.drag(low, high, 0.1f);
        tour.turn(1);
    }
}

// --- joining

void firstVisit(Tour& tour)
{
    tour.onServer([](sandbox::Visit& visit) {
        visit.role().modules.erase(kGuildModule);
        visit.openModule(kGuildModule);
    });
    tour.tap("new module");
    tour.turn(2);
    tour.tap("new module");
    tour.expectSent(602, 2);
    tour.see(getGuideDes(12));
    tour.turn(1);
    tour.picture("the first visit");
    hearGuideOut(tour);
}

void browse(Tour& tour)
{
    tour.see("听雨阁" + text(12028));
    scrollToEnd(tour);
    tour.picture("the end of the first page");
    tour.doubleTap(text(12056));
    tour.expectSent(request(602).u8(50).u8(2));
    tour.expect(g_FamilyData.familyList.families.size() == 56, "both pages are there");

    tour.tap("赤霞山庄");
    tour.tap(text(12035));
    tour.expectSent(request(603).u64(2));
    tour.seeToast(text(12002));
    tour.see("applied");
    tour.seeNo(text(12035));
    tour.picture("the guild list");
    tour.tap(text(12036));
    tour.expectSent(request(604).u64(2));
    tour.seeToast(text(12004));
    tour.seeNo("applied");
}

void meetMembers(Tour& tour)
{
    tour.tap("族长");
    tour.see(text(12049));
    tour.seeNo(text(12092));
    tour.tap(text(12091));
    tour.see(text(20004, 33));
    tour.tap("溪边钓客");
    tour.see(text(20004, 16));
    tour.picture("a member's details");
    tour.tap(text(12048));
    tour.seeToast(text(2408));
    tour.seeNo(text(12048));

    tour.tap(text(8028));
    tour.expectSent(request(284).u64(800005).u8(1));
    tour.see<UIEquip>();
    tour.picture("his equipment");
    tour.tap("半盏茶");
    tour.expectSent(request(284).u64(800004).u8(1));
    tour.tap(text(8038));
    tour.tap(text(11067));
    tour.see("族规");

    tour.tap("族长");
    tour.tap(text(12049));
    tour.expect(ChatLayer::live() && !FamilyLayer::live(), "the chat has taken the window's place");
}

void join(Tour& tour)
{
    enterWithoutGuild(tour);
    firstVisit(tour);
    browse(tour);
    tour.tap("听雨阁");
    tour.tap(text(12035));
    tour.seeToast(text(12002));
    tour.seeNo(text(12054));
    tour.tap("close");
    tour.see("<听雨阁>");
    tour.timesSent(600);
    tour.timesSent(615);
    pressButton(tour, MainButton::guild);
    tour.expectSent(request(600).u8(244));
    tour.expectSent(615);
    tour.seeNo(getGuideDes(12));
    tour.picture("the members");
    meetMembers(tour);
}

// --- as a member

void readLog(Tour& tour)
{
    openGuildPage(tour, 12063);
    tour.expect(tour.expectSent(611, 2).u8() == 0, "the page opens with the whole log, and a tap asks for it anew");
    tour.seePart("加入了家族");
    tour.seeNo(text(12067));
    tour.picture("the log");
    tour.tap(text(12060));
    tour.expectSent(request(611).u8(1));
    tour.seePart("诚心祈福");
    tour.tap(text(12061));
    tour.seePart("苍松同盟");
    tour.picture("the log of wars");
}

void impeach(Tour& tour)
{
    tour.tap(text(12066));
    tour.see(text(11071, "古渡老桥", Util::getTimeOfDay(864'000)));
    tour.picture("the leader is away");
    tour.tap(text(12114));
    tour.see(text(11072, "古渡老桥", hero().name));
    tour.picture("the vote");
    tour.tap(text(12115));
    tour.expectSent(request(631).u8(1));
    tour.see(text(11075, hero().name));
    tour.picture("he has voted");
    tour.tap(text(12117));
    tour.see(text(12118, 4, 36));
    tour.see(text(12119, 1, 9));
    tour.picture("the count");
    tour.tap(text(1020));

    tour.pass(121);
    tour.see(text(12069));
    tour.picture("he leads now");
    tour.tap(text(12050));
    tour.expect(g_FamilyData.heroPost() == GuildPost::leader, "he has won the vote");
    tour.tap("半盏茶");
    tour.tap(Point{5, 5});
    tour.seeNo(text(12091));
}

void member(Tour& tour)
{
    enterAsPlainMember(tour);
    readLog(tour);
    impeach(tour);
    openGuildPage(tour, 12065);
    tour.tap(text(12081));
    tour.seeToast(text(12083));
    tour.tap(text(12069));
    tour.tap(text(12062));
    tour.seeToast(text(12014));

    openGuildPage(tour, 12065);
    tour.picture("leaving");
    tour.tap(text(12081));
    tour.expectSent(610);
    tour.seeToast(text(12016));
    tour.seeNo("<听雨阁>");
    tour.expect(!FamilyLayer::live() && hero().familyId == 0, "he has left");
}

// --- founding and leading

void pick(Tour& tour, const char* picture, Point onRing, Point inSquare)
{
    tour.tap(picture);
    auto& picker = tour.see<ColorPicker>();
    const Point middle = picker.toWorld(picker.size().center());
    tour.tap(middle + onRing);
    tour.drag(middle, middle + inSquare);
    tour.picture(std::string("the colour of ") + picture);
    tour.tap(middle + Point{150, 0});
    tour.expect(!tour.find<ColorPicker>(), "the picker has closed");
}

void found(Tour& tour)
{
    pressButton(tour, MainButton::guild);
    tour.tap(text(12054));
    pick(tour, "badgeFlag", {56, 0}, {40, 40});
    pick(tour, "badgeLeaf", {0, 56}, {-40, 40});
    typeInto(tour, "guild name", "听雨阁");
    tour.picture("founding");
    const Point confirm = tour.at("guild name") + Point{150, 0};
    tour.tap(confirm);
    tour.seeToast(text(90002030));
    tour.timesSent(601);

    const uint32_t silver = hero().silver;
    typeInto(tour, "guild name", "竹里馆");
    tour.doubleTap(confirm);
    tour.expectSent(request(601).text("竹里馆").text("3_16711680_2_16777215").u8(1));
    tour.see("竹里馆" + text(12028));
    tour.seeNo(text(12054));
    tour.expect(hero().silver == silver - 500'000, "it cost what was shown");
}

void takeApplicants(Tour& tour)
{
    openGuildPage(tour, 12067);
    tour.expectSent(request(607).u8(1).u8(6).u8(1));
    tour.see("1/2");
    tour.picture("the applicants");
    tour.tap(text(4053));
    tour.see("不系舟");
    tour.tapTwice(text(12076));
    tour.expectSent(request(606).u64(800018).u8(0));
    tour.seeToast(text(12008));
    tour.see("1/1");
    tour.tap(text(12075));
    tour.expectSent(request(606).u64(800017).u8(1));
    tour.seeToast(text(12008));
    tour.seeNo("青石巷");
}

void appointAndDismiss(Tour& tour)
{
    tour.tap(text(12050));
    tour.tap("不系舟");
    tour.picture("what the leader may do");
    tour.tap(text(12094));
    tour.expectSent(request(609).u64(800018).u8(1));
    tour.seeToast(text(12014));
    tour.tap("灯下客");
    tour.tap(text(12094));
    tour.seeToast(text(12095));
    tour.tap(text(12092));
    tour.picture("dismissing");
    tour.tap(text(1020));
    tour.expectSent(request(608).u64(800011));
    tour.seeToast(text(12011));
    tour.seeNo("灯下客");
    tour.tap("竹影清风");
    tour.tap(text(12093));
    tour.expectSent(request(609).u64(800001).u8(0));
    tour.seeToast(text(12013));
}

void levelUp(Tour& tour)
{
    openGuildPage(tour, 12070);
    tour.picture("levelling up");
    tour.doubleTap(text(4068));
    tour.expectSent(612);
    tour.see(text(12084) + "2");
    tour.see(text(12032) + "80000");
    tour.tap(text(4068));
    tour.seeToast(text(12087));
}

void writeAndRename(Tour& tour)
{
    tour.tap(text(12068));
    tour.tap(text(3103));
    tour.seeToast(text(12089));
    typeInto(tour, "rules", "不抢怪，不骂人，有事先找长老。每周六晚上八点，大家在领地集合。");
    tour.picture("declaration and rules");
    tour.tap(text(3103));
    tour.expectSent(
        request(605).text("新家族刚刚成立，欢迎加入！").text("不抢怪，不骂人，有事先找长老。每周六晚上八点，大家在领地集合。"));
    tour.seeToast(text(12006));

    tour.tap(text(12071));
    tour.picture("renaming");
    typeInto(tour, "guild name", "竹外桃花");
    tour.tap(text(12113));
    tour.expectSent(request(628).text("竹外桃花"));
    tour.seeToast(text(12024));
    tour.seeNo(text(12071));
    tour.expect(hero().familyName == "竹外桃花", "the hero bears the new name");
}

void lead(Tour& tour)
{
    enterWithoutGuild(tour);
    found(tour);
    takeApplicants(tour);
    appointAndDismiss(tour);
    levelUp(tour);
    writeAndRename(tour);

    tour.tap(text(12069));
    tour.tap("晚舟");
    tour.picture("handing over");
    tour.tap(text(12062));
    tour.expectSent(request(609).u64(800002).u8(2));
    tour.seeToast(text(12014));
    tour.see("竹外桃花" + text(12028));
    tour.expect(g_FamilyData.info.leaderName == "晚舟", "the guild has another leader");
    tour.picture("after the hand-over");
}

// --- the prayer

void prayForGold(Tour& tour, uint32_t price)
{
    const uint32_t gold = hero().gold;
    tour.tap(text(11052));
    tour.picture("the gold prayer");
    tour.tap(text(1020));
    tour.expectSent(request(614).u8(0));
    tour.expect(hero().gold == gold - price, "the price goes by the prayers of the day");
    tour.turn(0.3f);
    tour.see("critical");
    tour.snapshot("a critical prayer");
    tour.turn(3.5f);
}

void pray(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::guild);
    tour.picture("the veteran's guild");
    tour.tap(text(12037));
    tour.expectSent(request(11).u32(401).u32(401));
    waitForMap(tour, 401);
    foldMenu(tour);
    tour.tap("守祠人");
    tour.waitUntil("the prayer has opened", [] { return PrayPopWindow::live() != nullptr; });
    tour.expectSent(613);
    tour.see(text(11055, 5));
    tour.turn(3);  // the map's name fades
    tour.picture("the prayer");

    tour.doubleTap(text(11051));
    tour.expectSent(request(614).u8(1));
    tour.see(text(12110, 800));
    tour.seeNo("critical");
    tour.turn(3.5f);
    prayForGold(tour, 20);
    prayForGold(tour, 35);
    tour.tap(text(11067));

    tapTile(tour, GuildActivity::prayer);
    tour.see(text(11055, 2));
    tour.tap(text(11051));
    tour.tap(text(11051));
    tour.tap(text(11051));
    tour.expectSent(614, 2);
    tour.turn(3.5f);
    tour.picture("no prayer is left");
}

}  // namespace

TourParts guildParts()
{
    return {{"guild-join", join}, {"guild-member", member}, {"guild-lead", lead}, {"guild-prayer", pray}};
}

}  // namespace desktop
