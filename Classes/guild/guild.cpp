#include "guild/guild.h"

#include "guild/FamilyData.h"
#include "guild/war/FamilyBattleConfig.h"

namespace zav {

std::string getHoldName(uint32_t holdId)
{
    const FamilyBattle_Forts* fort = fortOf(holdId);
    return fort ? fort->name : "";
}

void openPendingPrayer() { g_FamilyData.onGuildMap(); }

}  // namespace zav
