// The hero on the map: he walks, changes towns, grows and practises, among other players.
#include "Components/windows/LoaderManager.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/scene/Director.h"
#include "engine/scene/Touch.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapScene.h"
#include "map/scene/PraticeInfoPanel.h"
#include "map/tasks/TaskController.h"
#include "sandbox/server/Visit.h"

#include <cmath>

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr int kCannotEnter = 2141, kExperience = 2053, kExperienceGained = 2122;
constexpr uint32_t kWolvesTask = 8;
constexpr const char *kStroller = "900001", *kSitter = "900002", *kLatecomer = "900006";

RoleView& heroView() { return *g_MapScene->getHeroView(); }
const PlayerVO& record() { return PlayerDataProxy::getPlayer(); }

void waitUntilHeStands(Tour& tour)
{
    tour.waitUntil("the hero stands", [] { return !heroView().isWalking(); });
    tour.settle();
}

void expectServerKnowsHisCell(Tour& tour)
{
    RoleWalkPoint cell;
    tour.onServer([&](sandbox::Visit& visit) { cell = {visit.role().x, visit.role().y}; });
    tour.expect(cell == cellAt(heroView().position()), "the server knows where the hero stands");
}

void walk(Tour& tour)
{
    tour.enterAsVeteran();
    tour.see("镇长");
    tour.picture("the town");

    const Point aside{60, 110};
    touchBegan(0, aside);
    tour.turn();
    touchEnded(0, aside);
    tour.see("destination");
    tour.snapshot("on his way");
    waitUntilHeStands(tour);
    tour.expect(heroView().position() == aside && heroView().facesLeft(), "the hero stands where the ground was touched");
    tour.expectSent(12, 5);  // one for each cell
    tour.seeNo("destination");

    tour.tap({160, 235});
    waitUntilHeStands(tour);
    tour.expect(heroView().position().y == skyline(), "a touch in the sky leads to the top row");

    tour.command("crowd 0");
    const Point ahead{director().center().x + 40, 110};
    touchBegan(0, ahead);
    tour.waitUntil("a resting finger has led him far", [] { return record().posX >= 22; });
    touchEnded(0, ahead);
    waitUntilHeStands(tour);
    tour.expect(std::abs(heroView().toWorld({}).x - director().center().x) < 1, "the camera keeps him in the middle");
    expectServerKnowsHisCell(tour);
    tour.picture("further down the street");

    tour.tap("招募使");
    waitUntilHeStands(tour);
    tour.expect(heroView().position() == footPoint(25, 3.5f), "he stands in front of the NPC");
    tour.see("招募伙伴");
}

void changeMaps(Tour& tour)
{
    tour.enterAsVeteran();
    tour.onServer([](sandbox::Visit& visit) { visit.refuse(11, 1); });
    tour.seeToast(text(kCannotEnter));
    tour.see("镇长");

    pressButton(tour, MainButton::worldMap);
    tour.tap("驼铃城");
    tour.waitUntil("the map loads", [] { return LoaderManager::getLoader(); });
    tour.snapshot("loading");
    tour.see("驼铃城");
    tour.turn(0.9f);
    tour.snapshot("another town");
    tour.turn(0.8f);
    tour.seeNo("驼铃城");
    tour.see("驼铃城主");
    tour.seeNo("镇长");

    tour.command("setplayerlevel 51");
    tour.see("levelup");
    tour.turn(0.6f);
    tour.snapshot("a new level");
    tour.turn(3);
    for (const uint32_t more : {1250, 80})
        tour.onServer([=](sandbox::Visit& visit) { visit.add(&sandbox::Role::power, more); });
    tour.see("fightPower_+");
    tour.turn(1.2f);
    tour.snapshot("more power, twice");
    tour.turn(2);

    tour.loseConnection();
    tour.enterAgain();
    tour.expect(record().mapId == 2 && record().cityMapId == 2, "he comes back to the town where he was");
}

void otherPlayers(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.fame = 10; });
    tour.command("setplayerlevel 15");  // with levels and partners still ahead
    tour.see("阿风");
    tour.see("<赤霞山庄>");
    tour.expect(g_MapScene->getPlayerViewById(kSitter)->record().actionState == kPractising, "one of them practises");
    tour.waitUntil("another walks", [] { return g_MapScene->getPlayerViewById(kStroller)->isWalking(); });
    tour.command("crowd 30");
    tour.turn(4);
    tour.expect(g_MapScene->getPlayerViewById(kLatecomer), "more have come");
    tour.picture("a crowd");
    tour.command("crowd 2");
    tour.expect(!g_MapScene->getPlayerViewById(kLatecomer), "they have gone");

    // The program is put aside twice: he sits down once.
    for (int times = 0; times < 2; ++times) {
        tour.goToBackground(0);
        tour.see<PraticeInfoPanel>();
    }
    tour.expectSent(160);
    tour.expect(heroView().record().actionState == kPractising, "the hero practises");
    tour.waitFor(text(kExperience, 5));
    tour.see(text(kExperienceGained, 5));
    tour.turn(0.8f);
    tour.picture("practising");

    tour.tap({60, 110});
    waitUntilHeStands(tour);
    tour.pass(6);
    tour.expect(!PraticeInfoPanel::live() && record().actionState == kStanding, "a touch has ended the practice");

    findTask(tour, kWolvesTask);
    tour.see("searchroldicon");
    tour.loseConnection();
    tour.turn(3);
    tour.picture("the start page again");
    tour.expect(!g_MapScene && !MapScene::currentMapData, "the world is gone");
    tour.enterAsNewRole();
    tour.expect(!TaskController::getAutoRold() && !heroView().isWalking(), "the next role does not walk the old route");
}

}  // namespace

TourParts sceneParts() { return {{"map-walk", walk}, {"map-change", changeMaps}, {"map-players", otherPlayers}}; }

}  // namespace desktop
