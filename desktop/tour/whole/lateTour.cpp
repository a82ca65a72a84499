// Replies that come after the player has done something else: each does what he still wants.
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/beforeTheReplies.h"
#include "desktop/tour/items/bagHands.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "fight/arena/ArenaData.h"
#include "fight/arena/ArenaLayer.h"
#include "items/bag/UIBag.h"
#include "items/mall/MallLayer.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapScene.h"
#include "map/tasks/DialogPanel.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/map/maps.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void payOnce(Tour& tour)
{
    pressButton(tour, MainButton::esoteric);
    tour.see("阅历:96000");
    const Point raise = tour.at("烈焰诀") + Point{56, -8};
    beforeTheReplies(tour, [&] {
        tour.tap(raise);
        tour.turn(0.35f);
        tour.tap(raise);
        tour.tap("烈焰诀");
    });
    tour.expectSent(105);
    tour.see("阅历:92750");
    tour.see("烈焰诀 5级");  // its tip tells the next price
    tour.tap("close");
}

void wantAnotherWindow(Tour& tour)
{
    beforeTheReplies(tour, [&] {
        pressButton(tour, MainButton::mall);
        pressButton(tour, MainButton::bag);
    });
    tour.expect(UIBag::live() && !MallLayer::live(), "the bag stays, and no mall slides over it");
    tour.picture("the bag, though the mall was asked for first");

    const Point free = slotAt(tour, 18), goal = slotAt(tour, 19), start = slotOf(tour, 2102);
    tour.server().holdReplies(true);
    tour.drag(slotOf(tour, 2101), free, 0.2f, 0.3f);
    touchBegan(0, start);
    tour.turn(0.3f);
    tour.server().holdReplies(false);
    tour.settle();
    touchMoved(0, goal);
    tour.turn(0.1f);
    touchEnded(0, goal);
    tour.settle();
    tour.expect(inBag(tour, 2101).position == 18 && inBag(tour, 2102).position == 19, "both items lie where he put them");
    tour.tap("close");
}

void speakToSomebody(Tour& tour)
{
    beforeTheReplies(tour, [&] {
        pressButton(tour, MainButton::mall);
        foldMenu(tour);
        tour.tap("镇长");
        tour.waitUntil("he talks to the mayor", [] { return DialogPanel::live() != nullptr; });
    });
    tour.expect(DialogPanel::live() && !MallLayer::live(), "no mall slides over the dialogue");
    DialogPanel::live()->removeSelf();
}

void leaveTheArena(Tour& tour)
{
    tapTile(tour, eWorldActivityType::arena);
    tour.see<ArenaLayer>();
    beforeTheReplies(tour, [&] {
        ArenaData::CmdBaseOfArenaInfo();
        tour.tap("close");
    });
    tour.turn(1);
    tour.expect(!ArenaLayer::live(), "the arena stays closed");
}

void chooseATownOnce(Tour& tour)
{
    pressButton(tour, MainButton::worldMap);
    beforeTheReplies(tour, [&] {
        tour.tap("驼铃城");
        tour.waitUntil("the server is asked", [] { return MapScene::isChanging(); });
        tour.tap("青溪镇");
        tour.turn(3);
    });
    waitForMap(tour, 2);
    tour.expectSent(11);
}

void standStillUntilTheNextMap(Tour& tour)
{
    tour.onServer([](sandbox::Visit& visit) { sandbox::moveHero(visit, 104); });
    waitForMap(tour, 104);
    g_MapScene->setHeroDistination(400, 60, true);
    tour.turn(0.2f);
    tour.expect(g_MapScene->getHeroView()->isWalking(), "he walks");
    beforeTheReplies(tour, [&] {
        tour.tap("exit");
        tour.timesSent(12);
        tour.turn(1);
        tour.expectNotSent(12);
    });
    waitForMap(tour, 2);
}

void lateReplies(Tour& tour)
{
    tour.enterAsVeteran();
    payOnce(tour);
    wantAnotherWindow(tour);
    speakToSomebody(tour);
    leaveTheArena(tour);
    chooseATownOnce(tour);
    standStillUntilTheNextMap(tour);
}

}  // namespace

TourParts lateParts() { return {{"whole-late-replies", lateReplies}}; }

}  // namespace desktop
