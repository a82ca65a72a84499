#include "guild/guild.h"

#include "guild/FamilyData.h"
#include "guild/war/FamilyBattleConfig.h"

namespace zav {

std::string getHoldName(uint32_t holdId)
{
    const FamilyBattle_Forts* fort = fortOf(holdId);
    return fort ? fort->name : "";
}

void openPendingPrayer()
{
    if (g_FamilyData.prayInfoReceived) g_FamilyData.viewBless();
}

}  // namespace zav
