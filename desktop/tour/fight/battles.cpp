#include "desktop/tour/fight/battles.h"

#include "desktop/tour/Tour.h"
#include "engine/ui/Menu.h"
#include "map/scene/MapDataProxy.h"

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
