#pragma once
// What journeys and tests of the holy weapons do again and again. Cells have names: "weaponBag0", "weaponSlot0", "gemBag0".
#include "desktop/tour/mainui/mainScreen.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/weapons/ArticaftBagDetailInfo.h"

namespace desktop {

inline void openWeapons(Tour& tour)
{
    pressButton(tour, MainButton::holyWeapon);
    tour.settle();
}

inline uint64_t weaponIn(Tour& tour, std::string_view cell) { return tour.see<zav::ArticaftBagDetailInfo>(cell).uid(); }

inline void carry(Tour& tour, std::string_view from, std::string_view to) { tour.drag(tour.at(from), tour.at(to), 0.3f, 0.3f); }

inline bool showsText(engine::Node& root, std::string_view text)
{
    return findNode(&root, [text](engine::Node& node) { return Tour::textOf(node) && *Tour::textOf(node) == text; });
}

}  // namespace desktop
