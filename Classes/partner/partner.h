#pragma once
// What the map asks of the partners.
#include "engine/scene/Node.h"
#include "partner/team/PlayerPartner.h"

namespace zav {

// Who stands on the default formation: the main role first, then the others in the order in which they attack.
std::vector<const PlayerPartner*> defaultLineUp();

bool taskMakesPartnerRecruitable(uint32_t taskId);  // that the player has not been shown yet
bool isTrainingResultOpen();                        // or on its way
bool holdsTrainings(const engine::Node& window);    // ten, which are paid, and lost if it closes
void startRecruitGuide();                           // the recruitment window will point at its button

}  // namespace zav
