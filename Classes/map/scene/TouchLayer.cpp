#include "map/scene/TouchLayer.h"

#include "engine/base/Clock.h"
#include "engine/base/Notifications.h"
#include "map/MapMode.h"
#include "map/figures/RoleView.h"
#include "map/scene/HeroWalk.h"
#include "map/scene/MapScene.h"

namespace zav {

using namespace engine;

// A tap means the spot, though the map moves on under the finger and the finger rolls.
static constexpr int64_t kLongestTap = 500;  // milliseconds
static constexpr float kRolls = 10;          // points

TouchLayer::TouchLayer(MapScene& scene) : scene_(scene)
{
    takeTouches(0, false);
    observe<RoleBaseVO>(this, kRolePressed, [this](const RoleBaseVO& role) {
        if (role.roleType != kPlayerRole) return letGo();  // it has the finger now
        if (!isBystander(role)) leadsFrom_ = INT64_MAX;    // who rests on the hero holds him
    });
}

Point TouchLayer::onMap(Point onScreen) const { return {onScreen.x - scene_.getMapPositionX(), onScreen.y}; }

bool TouchLayer::touchBegan(const Touch& touch)
{
    if (scene_.isCovered() || !MapScene::mode().mayWalk()) return false;
    finger_ = touch;
    leadsFrom_ = tickMilliseconds() + kLongestTap;
    scene_.walk().takeOver();
    scene_.walk().sendTo(onMap(touch.position), true);
    scene_.changeMapGuide(false);
    return true;
}

void TouchLayer::touchMoved(const Touch& touch)
{
    if (!finger_ || finger_->id != touch.id) return;
    finger_ = touch;
    if (distance(touch.start, touch.position) >= kRolls) leadsFrom_ = 0;
}

void TouchLayer::touchEnded(const Touch& touch)
{
    if (finger_ && finger_->id == touch.id) letGo();
}

void TouchLayer::steer()
{
    if (scene_.isCovered()) letGo();
    if (!finger_ || tickMilliseconds() < leadsFrom_) return;
    scene_.walk().takeOver();
    const Point at = onMap(finger_->position);
    if (distance(at, scene_.getHeroView()->position()) > cellWidth()) scene_.walk().follow(at);
}

}  // namespace zav
