#include "guild/guild.h"

#include "guild/FamilyData.h"

namespace zav {

void openPendingPrayer()
{
    if (g_FamilyData.prayInfoReceived) g_FamilyData.viewBless();
}

}  // namespace zav
