#include "map/figures/WorldRoleView.h"

#include "core/data/PlayerDataProxy.h"
#include "engine/base/Notifications.h"

namespace zav {

WorldRoleView::WorldRoleView()
{
    setTouchEnabled(false);
    RoleBaseVO hero = PlayerDataProxy::getPlayer();
    hero.actionState = kStanding;
    takeRecord(hero);
    showShadow();
    setScale(0.7f);
}

void WorldRoleView::stopWalking()
{
    halt(kStanding);
    engine::post(kWorldWalkOver);
}

}  // namespace zav
