// Achievements and level-up awards.
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "items/bag/PlayerItemsManager.h"
#include "items/marks/UIMarkTips.h"
#include "items/shops/UIShopItemTips.h"
#include "mainui/mainui.h"
#include "sandbox/server/activity/deeds.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void achievements(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::achievement);
    tour.expectSent(1250);
    tour.see("25点");
    tour.picture("easy achievements");

    const uint32_t pills = g_ItemsManager.getNumByItemId(1001);
    tour.tap("fetch102");
    tour.expectSent(request(1251).u32(102));
    tour.see("成就点 +10");
    tour.see("35点");
    tour.turn(0.4f);
    tour.snapshot("points float");
    tour.expect(g_ItemsManager.getNumByItemId(1001) == pills + 3, "the reward lies in the bag");
    tour.seeNo("小试身手");

    tour.onServer([](sandbox::Visit& visit) { countDeed(visit, sandbox::Deed::quizAnswer, 5); });
    tour.see("答题 5/5");
    tour.expect(tour.at("fetch105").y > tour.at("点石成金").y, "what is reached moves up");

    const Point row = tour.at("点石成金");
    tour.drag(row, row + Point{0, 130});
    tour.turn(1.5f);
    tour.see("小试身手");
    tour.picture("rewarded ones come last");

    tour.pass(3600);
    tour.tap(text(5001));
    tour.seePart("剩余22:59");
    tour.see("余20份");
    tour.picture("medium achievements");
    tour.command("skip 86400");
    tour.seeNo("捷足先登");

    tour.tap(text(5002));
    tour.see("一代宗师");
    tour.picture("hard achievements");
    tour.tap("Btnexit");
    tour.seeNo("一代宗师");
}

void receive(Tour& tour, uint32_t award)
{
    tour.tap(text(2057));
    tour.expectSent(request(782).u32(award));
}

void levelUpAwards(Tour& tour)
{
    tour.enterAsVeteran();
    finishPlayNoviceBootstrap();  // the icon shows after a guide
    pressButton(tour, MainButton::levelUpAwards);
    tour.seePart("达到30级");
    tour.tap("icon of 金币");
    tour.picture("an award with its tip");
    tour.tap("icon of 沙金");
    tour.see<UIShopItemTips>();
    tour.picture("the item's tip");
    tour.tap("奖励内容");
    tour.tap(tour.at("icon of 沙金") + Point{62, 0});
    tour.see<UIMarkTips>();
    tour.picture("the mark's tip");
    tour.tap("奖励内容");

    const uint32_t gold = PlayerDataProxy::getPlayer().gold;
    receive(tour, 5);
    tour.see("沙金 +6");
    tour.seePart("达到40级");
    tour.picture("the gains float");
    tour.expect(PlayerDataProxy::getPlayer().gold == gold + 60, "the gold has come");

    tour.command("setplayerlevel 51");
    tour.seeNo("金币 +100");
    receive(tour, 6);
    tour.seePart("达到51级");
    receive(tour, 7);
    tour.seePart("达到55级");
    tour.seeNo(text(2447));
    tour.tap(text(2057));
    tour.expectNotSent(782);
    tour.turn(3);
    tour.picture("the next one is not earned");
    tour.tap(text(11067));
    tour.seeNo("奖励内容");
}

}  // namespace

TourParts awardsParts() { return {{"activity-achievements", achievements}, {"activity-awards", levelUpAwards}}; }

}  // namespace desktop
