#include "map/scene/HeroWalk.h"

#include "Components/pictures/playFrames.h"
#include "Net/messages/MapMessages.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/figures/RoleView.h"
#include "map/figures/effects.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/scene/PraticeInfoPanel.h"
#include "map/tasks/TaskController.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace zav {

using namespace engine;

HeroWalk::HeroWalk(MapScene& scene) : scene_(scene), arrow_(scene.getTopLayer()->add(make<Sprite>()))
{
    arrow_->setName("destination");
    arrow_->setAnchor({0.5f, 0});
    arrow_->setScale(0.7f);
    playForever(arrow_, effectFrames("arrow", "arrow"), 0.125f);
    hideArrow();

    observe<RoleBaseVO>(this, kRolePressed, &HeroWalk::onRolePressed);
    observe<RoleBaseVO>(this, kRoleReleased, &HeroWalk::onRoleReleased);
    observe<RoleWalkPoint>(this, kHeroMoves, &HeroWalk::onNewCell);
    observe(this, kHeroArrives, [this] { onArrival(); });
    observe(this, kAwaitedChanged, [this] { standStill(); });
}

// --- setting out

void HeroWalk::sendTo(Point target, bool showArrow)
{
    if (!aim(target, showArrow)) scene_.getHeroView()->stopWalking();
}

void HeroWalk::follow(Point finger)
{
    if (!aim(finger, true) && scene_.getHeroView()->isWalking()) scene_.getHeroView()->stopWalking();
}

// False when the hero is as near as he gets.
bool HeroWalk::aim(Point target, bool showArrow)
{
    if (isCopyWindowOpen() || MapScene::isChanging()) return true;
    post(kHeroIsSent);
    post(kPracticeEnds);
    RoleView* hero = scene_.getHeroView();
    if (!hero || mapData().isInFight) return true;
    const Point from = hero->position(), change = target - hero->getDestination();
    if (hero->isWalking() && std::abs(change.x) < 1 && std::abs(change.y) < 1) return true;

    target.x = std::min(target.x, furthestX());
    if (target.y > skyline()) {
        hideArrow();
        if (from.y >= skyline()) {
            hero->setDirection(from.x >= target.x);
            return false;
        }
        target = {(target.x + from.x) / 2, skyline()};
    }
    target.x = std::max(target.x, 0.f);
    if (target == from) return false;

    arrow_->setVisible(showArrow);
    arrow_->setPosition(target.x, target.y - cellHeight() / 2);
    hero->setDestination(target.x, target.y);
    PlayerDataProxy::changeDesPosition(cellAt(target).x, cellAt(target).y);
    return true;
}

// The map's end, the cell before its exit, or the line before a boss who may not be attacked yet.
float HeroWalk::furthestX() const
{
    const MapVO& map = *MapScene::currentMapData;
    const BossState boss = MapScene::mode().boss();
    float x = map.width;
    if (map.exitx > 0) x = std::min(x, float(map.exitx - 1) * cellWidth());
    if (boss.blockColumn && (boss.opensLater || boss.isReviving)) x = std::min(x, float(*boss.blockColumn) * cellWidth());
    return x;
}

// --- stopping

void HeroWalk::takeOver()
{
    TaskController::stopRoute();
    forgetTouchedRole();
}

void HeroWalk::stop()
{
    TaskController::stopRoute();
    halt();
}

// The server would take his next steps for steps on the new map.
void HeroWalk::standStill()
{
    const RoleView* hero = scene_.getHeroView();
    if (hero && hero->isWalking() && MapScene::isChanging()) halt();
}

void HeroWalk::halt()
{
    PlayerVO& record = PlayerDataProxy::getPlayer();
    if (record.actionState == kPractising) return;
    if (RoleView* hero = scene_.getHeroView()) hero->IRoleBaseView::stopWalking();
    hideArrow();
    record.actionState = kStanding;
}

void HeroWalk::putOn(RoleWalkPoint cell)
{
    PlayerDataProxy::changePosition(cell.x, cell.y);
    RoleView* hero = scene_.getHeroView();
    if (!hero) return;
    hero->changePos(cell.x, cell.y);
    scene_.setMapInfo();
}

// --- touched figures

void HeroWalk::onRolePressed(const RoleBaseVO& role)
{
    if (isBystander(role)) return sendTo(footPoint(role.posX, role.posY), true);  // the map may take him from under the finger
    touchedRole_ = role.id;
    stop();
}

void HeroWalk::onRoleReleased(const RoleBaseVO& role)
{
    if (role.roleType == kPlayerRole) return;
    endWish();  // he wants to meet this one now
    touchedRole_ = role.id;
    const bool stopsInFront = role.roleType == kNpcRole || role.roleType == kExitRole;
    sendTo(footPoint(role.posX, float(role.posY) - (stopsInFront ? 0.5f : 0)), true);
}

// --- under way, and there

void HeroWalk::onNewCell(const RoleWalkPoint& cell)
{
    PlayerVO& hero = PlayerDataProxy::getPlayer();
    PlayerDataProxy::changePosition(cell.x, cell.y);
    hero.actionState = kRunning;
    PPlayerMove::send(cell.x, cell.y, hero.desX, hero.desY);
}

void HeroWalk::onArrival()
{
    hideArrow();
    PlayerVO& hero = PlayerDataProxy::getPlayer();
    if (hero.actionState == kRunning) hero.actionState = kStanding;  // without a new cell he still practises
    if (const NpcVO* npc = mapData().getMonsterInfoById(std::exchange(touchedRole_, ""))) return meet(*npc);
    if (TaskController::getAutoRold()) return TaskController::onArrival();
    const int exit = MapScene::currentMapData->exitx;
    if (exit > 0 && std::abs(hero.posX - exit) <= 1) useExit();
}

void HeroWalk::meet(const NpcVO& npc)
{
    log("NPC动作促发%s", npc.name.c_str());
    if (npc.roleType == kExitRole) useExit();
    if (npc.roleType == kNpcRole) TaskController::speakTo(npc);
}

void HeroWalk::useExit()
{
    if (MapScene::mapType() == kGuildMap) PQuitMapCopy::send();
    if (MapScene::mapType() == kTownMap) openNormalCopies();
}

}  // namespace zav
