#include "partner/partner.h"

#include "partner/formation/MyPhalanxs.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

std::vector<const PlayerPartner*> defaultLineUp()
{
    std::vector<const PlayerPartner*> lineUp;
    if (const Phalanx* phalanx = g_MyPhalanxs.getDefaultPhalanx())
        for (const PlayerPartner* partner : phalanx->GetHeros())
            lineUp.insert(partner->isMainRole() ? lineUp.begin() : lineUp.end(), partner);
    return lineUp;
}

bool taskMakesPartnerRecruitable(uint32_t taskId) { return g_PartnerSystem.IsNewCanInvitePartnerOnTashFinished(taskId); }

void startRecruitGuide() { g_PartnerSystem.recruitGuide = true; }

}  // namespace zav
