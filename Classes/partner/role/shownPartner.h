#pragma once
// Whom the pages and panels of the role window are about.
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

// An empty record when the roster lacks him, as it does while the window slides out after the player has left the world.
// Nothing can be sent for that one.
inline const PlayerPartner& partnerOrNobody(uint32_t id)
{
    static const PlayerPartner nobody;
    const PlayerPartner* partner = g_PartnerSystem.getPartner(id);
    return partner ? *partner : nobody;
}

inline const PlayerPartner& shownPartner() { return partnerOrNobody(g_PartnerSystem.shownPartnerId); }

}  // namespace zav
