// The forbidden art: positions, pills, single and batch plantings, harvest and cool-down.
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "sandbox/server/Role.h"
#include "sidegame/forbidden/CatTips.h"
#include "sidegame/forbidden/Planting.h"

namespace desktop {

using namespace zav;

namespace {

void pay(Tour& tour, std::string_view what, uint16_t code, uint32_t price)
{
    const uint32_t gold = hero().gold;
    tour.tap(what);
    tour.tap("确定");
    tour.expectSent(code);
    tour.expect(hero().gold == gold - price, "the price is taken");
}

void waitForState(Tour& tour, int position, YINGWEI_INFO::State state)
{
    tour.waitUntil("the position changes", [=] { return g_ForbiddanceData.position(position)->state == state; });
}

void plantForSilver(Tour& tour)
{
    tour.tap("position 1");
    tour.tap("forbiddanceMon_0");
    tour.picture("planting for silver");
    tour.tap("forbiddanceMon_3");
    tour.see<CatTips>();
    tour.picture("the income tip");
    pay(tour, text(8017), 505, 2);
    tour.see("6600(+10%)");
    pay(tour, text(12281), 504, 50);
    tour.seeNo(text(8017));
    tour.tap("plant");
    tour.expectSent(506);
    tour.seeToast(text(12258));
    waitForState(tour, 1, YINGWEI_INFO::planted);

    const uint32_t silver = hero().silver;
    tour.doubleTap("position 1");
    tour.expectSent(502);
    tour.see(text(12266, 16500));
    tour.expect(hero().silver == silver + 16500, "the harvest is what the window promised");
    waitForState(tour, 1, YINGWEI_INFO::cooling);
}

void plantForExperience(Tour& tour)
{
    tour.tap("position 2");
    tour.tap("forbiddanceExp_0");
    tour.tap("forth");
    tour.turn(0.2f);
    tour.picture("planting for experience");
    tour.tap("plant");
    tour.seeToast(text(12258));
    waitForState(tour, 2, YINGWEI_INFO::planted);
}

void plantAll(Tour& tour)
{
    const uint32_t partner = g_ForbiddanceData.lastPlantedPartnerId;
    tour.tap("forbiddanceBatch");
    tour.picture("the choice for all positions");
    tour.tap("forbiddanceMon_0");
    tour.picture("all for silver");
    tour.tap(text(1021));
    g_ForbiddanceData.bloodPillCount = 0;  // experience needs none
    tour.tap("forbiddanceExp_0");
    tour.seePart("100金币");
    tour.picture("all for experience");
    tour.tap("plant");
    tour.expectSent(Request(507, 0).u8(1).u32(partner));
    tour.seeToast(text(12258));
    waitForState(tour, 3, YINGWEI_INFO::planted);
}

void forbiddenArt(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.vipLevel = 4;
        role.gold = 2000;
    });
    pressButton(tour, MainButton::forbiddenArt);
    pay(tour, "position 3", 501, 50);
    tour.tap("position 1");
    tour.picture("the choice for one position");
    pay(tour, "raise", 503, 50);
    tour.seeToast(text(12256));
    pay(tour, text(12263), 508, 5);
    tour.seeToast(text(12261));
    tour.see(text(12260) + "4");

    plantForSilver(tour);
    plantForExperience(tour);
    tour.picture("the reel");
    pay(tour, "position 1", 175, 5);
    tour.waitOutToast();
    waitForState(tour, 1, YINGWEI_INFO::free);
    plantAll(tour);
}

}  // namespace

TourParts forbiddenArtParts() { return {{"sidegame-forbidden", forbiddenArt}}; }

}  // namespace desktop
