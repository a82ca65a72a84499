#include "fight/fight.h"

#include "core/data/PlayerDataProxy.h"
#include "fight/battle/Fight.h"
#include "fight/battle/FightController.h"

namespace zav {

engine::Ref<engine::Node> playBattle(const FightMsgVO& report, bool replay)
{
    return FightController::getInstance()->playFightMsg(report, replay, hero().vipLevel);
}

void releaseBattleModels() { FightController::getInstance()->disposeRes(); }

}  // namespace zav
