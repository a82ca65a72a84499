#include "partner/partner.h"

#include "Net/messages/awaitedReplies.h"
#include "partner/formation/MyPhalanxs.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/role/shownPartner.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/PlayerEducate.h"
#include "partner/training/UIMultiEducate.h"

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

bool isTrainingResultOpen()
{
    const bool isRolled = shownPartner().hasTmpEducate || isAwaited(PlayerEducate::train);
    return UIMultiEducate::live() || (UIRoleWindow::live() && isRolled);
}

bool holdsTrainings(const engine::Node& window)
{
    const auto* batch = dynamic_cast<const UIMultiEducate*>(&window);
    return batch && batch->holdsTrainings();
}

void startRecruitGuide() { g_PartnerSystem.recruitGuide = true; }

}  // namespace zav
