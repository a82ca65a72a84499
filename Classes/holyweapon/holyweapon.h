#pragma once
// The front door of holy weapons and gems: what the role window, the items, the helper hub and the gem road ask of them.
#include "engine/base/Object.h"

#include <cstdint>
#include <map>

namespace zav {

class RoleTab;

engine::Ref<RoleTab> makeHolyWeaponTab();

// Each opens when the server has told what it shows.
void openForge();
void openGemShop();  // through Door::gemShop

// --- room for gifts
uint32_t freeHolyWeaponPlaces();
uint32_t freeGemPlaces();
bool hasRoomForGems(const std::map<uint32_t, uint32_t>& countsByGemId);  // a kind that is held needs no place

}  // namespace zav
