#pragma once
// What would come of merging two marks, and how the player is asked. The server decides; this only foretells.
#include "Components/questions/UIYesNoMsg.h"
#include "items/marks/Player_Mark.h"

namespace zav {

int CalcNewLvlByAddingExp(const Player_Mark& mark, int gain);

// Both marks have a row of the table.
UIYesNoMsg::Question mergeQuestion(const Player_Mark& moved, const Player_Mark& lying);

}  // namespace zav
