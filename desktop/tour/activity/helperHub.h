#pragma once
// The way into an activity as a player takes it: the helper's button, a tab, a swipe if needed, the tile.
//
//     tapTile(tour, eWorldActivityType::arena);
//     tapTile(tour, GuildActivity::prayer);  // the role needs a guild
#include "activity/helper/tiles.h"
#include "desktop/tour/Tour.h"

namespace desktop {

using zav::eHelpTabType;
using zav::ePromotionType;
using zav::eWorldActivityType;
using zav::GuildActivity;

// The hub is opened unless it is. Requests 170 and 163 that this has caused are not counted.
void openHub(Tour& tour, eHelpTabType tab = eHelpTabType::world);
void tapTile(Tour& tour, eWorldActivityType tile);
void tapTile(Tour& tour, GuildActivity tile);
void tapTile(Tour& tour, ePromotionType tile);

void swipeHub(Tour& tour, int pages);  // 1: onwards, -1: back

}  // namespace desktop
