#pragma once
// Whom the panels of the role window are about.
#include "partner/role/UIRolePartner.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

// An empty record while the roster lacks him: nothing can be sent for that one.
inline const PlayerPartner& shownPartner()
{
    static const PlayerPartner nobody;
    const PlayerPartner* partner = g_PartnerSystem.getPartner(UIRolePartner::m_RoleID);
    return partner ? *partner : nobody;
}

}  // namespace zav
