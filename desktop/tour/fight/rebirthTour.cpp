// The rebirth copies: from the chapters through bonuses and a fight to the star and its reward; and the ranking.
#include "Components/buttons/UIButton3.h"
#include "Components/windows/PartnerTips.h"
#include "core/config/RebornTables.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/scene/Director.h"
#include "fight/rebirth/RFightView.h"
#include "fight/rebirth/RebirthView.h"
#include "map/scene/MapDataProxy.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr uint32_t kTown = 1, kRebirthMapId = 801;

// The buttons of a page rest for a moment after each tap.
void tapCalmly(Tour& tour, std::string_view what)
{
    tour.turn(0.75f);
    tour.tap(what);
}

void walkIntoTheMonster(Tour& tour)
{
    tour.settle();
    for (int taps = 0; !MapDataProxy::getInstance()->isInFight; ++taps) {
        tour.expect(taps < 20, "the hero reaches the monster");
        tour.tap(Point{director().size().width - 40, 90});
        tour.turn(0.5f);
    }
}

void lookThroughChapters(Tour& tour)
{
    tour.see(text(40010, 74));
    tour.picture("the chapters");
    tour.tap("chapter3");
    tour.seeToast(text(2343));
    tour.tap("chapter1");
    tour.expectSent(1201, 2);
    tour.picture("the groups of the first chapter");
    tour.drag(tour.at("group104"), tour.at("group102"));
    tour.turn(0.2f);
    tour.see("group112");
    tour.expectNotSent(1202);

    tour.tap("group111");
    tour.expectSent(request(1202).u32(1).u32(111).u8(kHeroRebirth));
    tapCalmly(tour, "R_common_btn");
    tour.see("cleared");
    tour.expect(!tour.see<UIButton3>("confirm").isEnabled(), "what is cleared is not fought again");
    tour.picture("a difficulty that is cleared");
    tour.timesSent(1202);
    tapCalmly(tour, text(8038));
    tour.tap(text(8038));
    tour.tap("chapter2");
    tour.expectSent(request(1201).u32(2));
    tour.see("locked group");
    tour.picture("the second chapter");
}

void buyBonuses(Tour& tour)
{
    const uint32_t gold = hero().gold, insight = hero().sophisticate;
    tapCalmly(tour, "R_gold_btn@");
    tour.see(text(40004, 10));
    tour.tap("Button_53_1");
    for (int price : {12, 24}) {
        tour.see(text(40004, price));
        tour.tap(text(1020));
        tour.expectSent(request(1203).u32(2).u32(202).u8(kHardRebirth).u8(2).u8(3));
    }
    tour.see(text(40001));
    tour.picture("bonuses for gold, one at its cap");
    tour.tap(text(1021));

    tapCalmly(tour, "R_yueli_btn@");
    tour.picture("a random bonus");
    tour.tap(text(1020));
    tour.expectSent(request(1203).u32(2).u32(202).u8(kHardRebirth).u8(1).u8(0));
    tour.see("+5%");
    tour.see("+10%");
    tour.expect(hero().gold == gold - 36 && hero().sophisticate == insight - 300, "the prices shown were taken");
}

void fightForAStar(Tour& tour)
{
    tapCalmly(tour, text(11008));
    tour.expectSent(request(11).u32(kRebirthMapId).u32(802));
    waitForMap(tour, kRebirthMapId);
    tour.expect(!RebirthView::live() && !RFightView::live(), "the windows went with the town");
    walkIntoTheMonster(tour);
    reachResult(tour);
    tour.see(RebornTables::getRebornCharpterDes(802));
    tour.picture("the condition was missed");
    finishBattle(tour);
    walkIntoTheMonster(tour);
    finishBattle(tour);
    tour.expectSent(19, 2);

    tour.waitFor("chest");
    tour.tap("chest");
    tour.waitFor(text(1020));
    tour.tap(text(1020));
    waitForMap(tour, kTown);
    tour.expectSent(21);
}

void rebirth(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, eWorldActivityType::rebirth);
    tour.expectSent(1200);
    lookThroughChapters(tour);

    tour.tap("group202");
    tour.expectSent(request(1202).u32(2).u32(202).u8(kHardRebirth));
    tapCalmly(tour, "R_help_btn");
    tour.see<UIMountainTips>();
    tour.picture("the help");
    buyBonuses(tour);
    tour.expect(!tour.find<UIMountainTips>(), "the help has gone");
    tour.picture("ready to fight");
    fightForAStar(tour);

    tour.see("group202");
    tour.expect(RebirthDataProxy::getInstance()->getGroupsArray().at(1).stars == 2, "the group has another star");
    tour.see(text(40010, 76));
    tour.turn(4);  // the name of the town goes
    tour.picture("back at the chapter");
    const uint32_t pills = hero().shadowNumber;
    tour.tap(text(2057));
    tour.expectSent(1205);
    tour.seeToast(text(2348));
    tour.see(std::to_string(pills + 76));
    tour.seeNo(text(40010, 76));
    tapCalmly(tour, text(40006));
    tour.seePart("影丸商店");
}

void ranking(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, eWorldActivityType::rebirth);
    tour.tap(text(40005));
    tour.expectSent(request(1204).u8(kCommonRebirth));
    tour.expect(tour.at("南山樵夫").y > tour.at(hero().name).y && tour.at(hero().name).y > tour.at("灯下客").y,
                "the hero stands where his progress puts him");
    tour.picture("the ranking");
    tapCalmly(tour, "R_hero_btn3");
    tour.expectSent(request(1204).u8(kHeroRebirth));
    tour.seeNo("阿禾");
    tour.picture("the ranking of heroes");
    tapCalmly(tour, "replay 半盏清茶");
    tour.expectSent(158);
    finishBattle(tour);
    tour.tap(text(11067));

    tour.tap("chapter1");
    tour.tap("group101");
    tapCalmly(tour, "R_first_btn");
    tour.expectSent(158);
    finishBattle(tour);
    tour.see("R_least_btn");
}

}  // namespace

TourParts rebirthParts() { return {{"fight-rebirth", rebirth}, {"fight-rebirth-ranking", ranking}}; }

}  // namespace desktop
