#pragma once
// Holy weapons are drawn at the forge and worn by partners. They grow by eating one another, and gems in their holes switch on
// their random attributes, which washing rolls anew. Nothing is eaten, washed or paid for that the player did not choose. This
// is the front door: what the role window, the items, the helper hub and the gem road ask of them.
#include "engine/base/Object.h"

#include <cstdint>
#include <map>

namespace zav {

class RoleTab;

engine::Ref<RoleTab> makeHolyWeaponTab();

// Each opens when the server has told what it shows.
void openForge();
void openGemShop();  // through Door::gemShop

// --- room for gifts. A bag that no window has fetched yet counts as empty: the server has the last word.
uint32_t freeHolyWeaponPlaces();
uint32_t freeGemPlaces();
bool hasRoomForGems(const std::map<uint32_t, uint32_t>& countsByGemId);  // a kind that is held needs no place

}  // namespace zav
