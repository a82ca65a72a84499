#pragma once
// What the map asks of the partners.
#include "partner/team/PlayerPartner.h"

namespace zav {

// Who stands on the default formation: the main role first, then the others in the order in which they attack.
std::vector<const PlayerPartner*> defaultLineUp();

bool taskMakesPartnerRecruitable(uint32_t taskId);  // that the player has not been shown yet
bool isTrainingResultOpen();                        // paid, and lost if its window closes
void startRecruitGuide();                           // the recruitment window will point at its button

}  // namespace zav
