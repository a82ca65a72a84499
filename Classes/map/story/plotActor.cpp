#include "map/story/plotActor.h"

#include "core/app/MapConfig.h"
#include "core/config/MapModelLocator.h"
#include "core/data/PlayerDataProxy.h"
#include "map/figures/IRoleBaseView.h"

namespace zav {

RoleBaseVO plotActor(int id)
{
    RoleBaseVO actor;
    actor.id = std::to_string(id);
    actor.roleType = kPlotRole;
    actor.speed = ROLE_SPEED;
    if (id == 0) {
        actor.name = hero().name;
        actor.modelId = hero().modelId;
    } else if (const ConfigNpcVO* npc = MapModelLocator::GetNpcCfgByID(uint32_t(id))) {
        actor.name = npc->name;
        actor.modelId = npc->modelid;
    }
    return actor;
}

}  // namespace zav
