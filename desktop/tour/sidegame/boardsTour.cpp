// The two boards: gem road and ninja road.
#include "Components/buttons/UICheckBox.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/beforeTheReplies.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/PracticeServer.h"
#include "sidegame/gemroad/GemRoldController.h"
#include "sidegame/gemroad/GemRoldDataProxy.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"
#include "sidegame/ninjaroad/NinjaRoldController.h"
#include "sidegame/ninjaroad/RanklistPanel.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void arriveOn(Tour& tour, int mapType)
{
    tour.waitUntil("the map has loaded", [=] { return MapScene::mapType() == mapType && !g_MapScene->isLoading(); });
    tour.turn(2);
}

void leave(Tour& tour)
{
    tour.tap("exit");
    tour.expectSent(21);
    arriveOn(tour, kTownMap);
}

// --- gem road

const PSVRGemRoadInfo& gems() { return GemRoldDataProxy::getInstance()->state; }

void waitForShadow(Tour& tour)
{
    tour.waitUntil(
        "the move has ended", [] { return !GemRoldController::getInstance().isMoving(); }, 20);
}

void payForSteps(Tour& tour, int steps)
{
    tour.tap("gemGold");
    tour.turn(2);  // the camera follows
    const std::string square = "walk " + std::to_string(steps);
    tour.tap(square);
    beforeTheReplies(tour, [&] {
        tour.tap(text(1020));
        tour.tap(square);  // the next move may cost more
    });
    tour.seeNo(text(1020));
    tour.expectSent(request(922).u8(1).u8(steps));
}

void gemRoad(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, eWorldActivityType::gemRoad);
    arriveOn(tour, kGemRoadMap);
    tour.tap("gemGold");
    tour.picture("six squares are lit");
    tour.tap("gemGold");
    tour.seeNo("walk 1");

    const uint32_t gold = PlayerDataProxy::getPlayer().gold;
    payForSteps(tour, 4);
    tour.expect(PlayerDataProxy::getPlayer().gold == gold - 10, "the first move has the first price");
    tour.waitFor("rising gem");
    tour.snapshot("a gem rises");
    waitForShadow(tour);
    tour.expectSent(923, 2);
    tour.expect(gems().square == 6, "that square has sent him two further");

    tour.turn(3);  // the gems have risen
    tour.tap("gemFree");
    tour.expectSent(921);
    tour.picture("two cards");
    tour.server().refuseNextRequest(1);
    tour.tap("card");
    tour.seeToast(text(2125));
    tour.expect(gems().cards.size() == 2, "a refused card stays in the hand");
    tour.tap("card");
    waitForShadow(tour);
    tour.expect(gems().cards.size() == 1, "a played one does not");
    tour.see("card");
    tour.timesSent(922);

    while (gems().square < 13) {
        payForSteps(tour, std::min(6, 13 - gems().square));
        waitForShadow(tour);
    }
    tour.timesSent(923);
    tour.tap("gemGold");
    tour.turn(3);
    tour.picture("lit as far as the start");
    tour.seeNo("walk 6");
    tour.tap("gemGold");
    payForSteps(tour, 5);
    waitForShadow(tour);
    tour.expectSent(request(923).u8(0));

    tour.tap("gembox");
    tour.expectSent(907);
    tour.picture("the gem shop");
    tour.doubleTap("buy 3级赤焰石");
    tour.tap(text(1020));
    tour.expectSent(909);
    tour.waitOutToast();
    tour.tap(tour.see<UICheckBox2>().toWorld(Point{0, 0}));
    tour.see("buy 赤焰石袋");
    tour.seeNo("buy 3级赤焰石");
    tour.tap(text(11067));
    leave(tour);
    tour.seeNo("gemGold");
}

// --- ninja road

const PSVRNinjiaRoldInfo& road() { return NinjaDataProxy::getInstance()->state; }

void throwDie(Tour& tour, int points)
{
    tour.command("die " + std::to_string(points));
    tour.doubleTap("ninjiaroldBtn");
    tour.expectSent(618);
}

void waitForHero(Tour& tour, int square)
{
    tour.waitUntil(
        "the die is free again", [] { return NinjaRoldController::getInstance().mayCast(); }, 20);
    tour.expect(road().square == square, "he stands on square " + std::to_string(square));
}

void ninjaRoad(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, GuildActivity::ninjaRoad);
    arriveOn(tour, kNinjaRoadMap);
    tour.tap("点击查看详细规则");
    tour.see<RanklistPanel>();
    tour.seePart("√");
    tour.picture("the guild's standing");
    tour.tap(text(11067));

    throwDie(tour, 3);
    tour.turn(2.05f);
    tour.snapshot("the die");
    waitForHero(tour, 5);
    tour.expectSent(619, 2);
    throwDie(tour, 2);
    tour.waitFor("sent on");
    tour.turn(0.6f);
    tour.snapshot("sent back");
    waitForHero(tour, 4);
    tour.see("本轮积分：18");

    // He leaves while the die rolls; the square's event waits for him.
    throwDie(tour, 6);
    leave(tour);
    tour.timesSent(619);
    tapTile(tour, GuildActivity::ninjaRoad);
    arriveOn(tour, kNinjaRoadMap);
    tour.expectSent(request(619).u8(10));

    throwDie(tour, 6);
    tour.waitUntil("he walks", [] { return g_MapScene->getHeroView()->isWalking(); });
    tour.goToBackground(10);
    waitForHero(tour, 16);
    throwDie(tour, 6);
    waitForHero(tour, 19);
    tour.see(text(2170));
    tour.picture("the end");
    tour.tap(text(1020));
    tour.expect(road().ranks.at(0).name == PlayerDataProxy::getPlayer().name, "he leads the ranking");
    tour.timesSent(619);
    tour.tap(Point{300, 90});
    tour.turn(3);
    tour.expectNotSent(619);
    tour.picture("he may walk about");
}

}  // namespace

TourParts boardsParts() { return {{"sidegame-gem-road", gemRoad}, {"sidegame-ninja-road", ninjaRoad}}; }

}  // namespace desktop
