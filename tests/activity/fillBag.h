#pragma once
// Leaves the hero's bag on the server without room for an item: no free cell, and no pile of it.
#include "desktop/tour/Tour.h"
#include "items/bag/PlayerItemsManager.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/items/items.h"

inline void fillBag(desktop::Tour& tour, uint32_t itemId)
{
    tour.onServer([=](zav::sandbox::Visit& visit) {
        constexpr uint32_t kBoots = 2601;  // each pair takes a cell
        takeItems(visit, itemId, countItems(visit.role(), itemId));
        stockItems(visit.role(), kBoots, zav::PlayerItemsManager::kCapacity);
    });
}
