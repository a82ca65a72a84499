#include "desktop/tour/fight/battles.h"

#include "desktop/tour/Tour.h"
#include "engine/scene/Director.h"
#include "engine/ui/Menu.h"
#include "fight/battle/Fight.h"
#include "fight/battle/FightController.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/fight/battles.h"

namespace desktop {

namespace {

constexpr float kLongestBattle = 600;  // seconds

bool isInFight() { return zav::MapDataProxy::getInstance()->isInFight; }
bool isOver(const Tour& tour) { return !isInFight() || tour.sees("battle result"); }

bool maySkip(const Tour& tour)
{
    const auto* skip = tour.find<engine::MenuItem>("skip");
    return skip && skip->isEnabled();
}

}  // namespace

void watchBattle(Tour& tour, const std::function<void(zav::sandbox::Battle&)>& arrange)
{
    zav::sandbox::Battle battle;
    tour.onServer([&](zav::sandbox::Visit& visit) { battle.attacker = sideOf(visit.role()); });
    arrange(battle);
    watchReport(tour, playOut(battle));
}

void watchReport(Tour& tour, const zav::FightMsgVO& report)
{
    tour.onServer([&](zav::sandbox::Visit& visit) {
        zav::Request& reply = visit.send(19);
        reply.u16(0);
        writeReport(reply, report, visit.role());
    });
    tour.waitUntil("the battle plays", [] {
        const zav::Fight* fight = zav::FightController::getInstance()->currentFight();
        return fight && fight->isPlaying();
    });
}

void walkIntoBoss(Tour& tour)
{
    const auto above = [](float column) {
        return zav::footPoint(column, 3) + engine::Point{zav::g_MapScene->getMapPositionX(), 20};
    };
    constexpr float kBossColumn = 14;
    tour.tap(above(kBossColumn - 3));  // a narrow screen does not reach him from the entrance
    tour.waitUntil("the boss is in sight", [&] { return above(kBossColumn + 1).x < engine::director().size().width; });
    tour.tap(above(kBossColumn));
    tour.waitUntil("he attacks", isInFight);
    tour.expectSent(19);
}

void reachResult(Tour& tour)
{
    tour.waitUntil("a battle begins", isInFight, 30);
    tour.waitUntil(
        "the battle is over or may be skipped", [&] { return isOver(tour) || maySkip(tour); }, kLongestBattle);
    if (!isOver(tour)) tour.tap(*tour.find<engine::MenuItem>("skip"));
    tour.settle();
}

void finishBattle(Tour& tour)
{
    reachResult(tour);
    if (tour.sees("battle result")) tour.tap("leave battle");
}

}  // namespace desktop
