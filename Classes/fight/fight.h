#pragma once
// What the map asks of the battles. Everybody else plays a report through MapScene::startFight.
#include "engine/scene/Node.h"

namespace zav {

struct FightMsgVO;

// The battle's view, for the scene's battle layer. It removes the loading overlay, plays, and posts kExitFight when it closes.
engine::Ref<engine::Node> playBattle(const FightMsgVO& report, bool replay);
void releaseBattleModels();  // that were kept for the next battle

}  // namespace zav
