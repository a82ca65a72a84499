#include "map/scene/TouchLayer.h"

#include "core/data/PlayerDataProxy.h"
#include "engine/base/Notifications.h"
#include "map/MapMode.h"
#include "map/figures/RoleView.h"
#include "map/scene/HeroWalk.h"
#include "map/scene/MapScene.h"

namespace zav {

using namespace engine;

TouchLayer::TouchLayer(MapScene& scene) : scene_(scene)
{
    takeTouches(0, false);
    observe<RoleBaseVO>(this, kRolePressed, [this](const RoleBaseVO& role) {
        if (role.roleType != kPlayerRole || role.id == hero().id) letGo();  // it has the finger now; bystanders leave it
    });
}

Point TouchLayer::onMap(Point onScreen) const { return {onScreen.x - scene_.getMapPositionX(), onScreen.y}; }

bool TouchLayer::touchBegan(const Touch& touch)
{
    if (scene_.isCovered() || !MapScene::mode().mayWalk()) return false;
    finger_ = touch.id;
    restsAt_ = touch.position;
    scene_.walk().takeOver();
    scene_.walk().sendTo(onMap(touch.position), true);
    scene_.changeMapGuide(false);
    return true;
}

void TouchLayer::touchMoved(const Touch& touch)
{
    const RoleView* hero = scene_.getHeroView();
    if (finger_ != touch.id || scene_.isCovered() || !hero) return;
    restsAt_.reset();
    scene_.walk().takeOver();
    if (distance(onMap(touch.position), hero->position()) > cellWidth()) scene_.walk().follow(onMap(touch.position));
}

void TouchLayer::touchEnded(const Touch& touch)
{
    if (finger_ == touch.id) letGo();
}

void TouchLayer::steer()
{
    if (scene_.isCovered()) letGo();
    if (restsAt_) scene_.walk().follow(onMap(*restsAt_));
}

void TouchLayer::letGo()
{
    finger_.reset();
    restsAt_.reset();
}

}  // namespace zav
