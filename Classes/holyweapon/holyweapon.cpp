#include "holyweapon/holyweapon.h"

#include "core/Door.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/ArticaftFrameLayer.h"

namespace zav {

engine::Ref<RoleTab> makeHolyWeaponTab() { return engine::make<ArticaftFrameLayer>(); }

void openForge() { g_ArticaftData.CmdAskGenerateInfo(); }

void openGemShop()
{
    if (!g_ArticaftData.gemListLoaded) return g_ArticaftData.CmdOpenGemShop();
    openDoor(Door::gemShop);
}

uint32_t freeHolyWeaponPlaces() { return uint32_t(g_ArticaftData.GetFreeHWBagPosNum()); }

uint32_t freeGemPlaces() { return uint32_t(g_ArticaftData.GetFreeStoneBagPosNum()); }

bool hasRoomForGems(const std::map<uint32_t, uint32_t>& countsByGemId) { return g_ArticaftData.CanAddStone(countsByGemId); }

}  // namespace zav
