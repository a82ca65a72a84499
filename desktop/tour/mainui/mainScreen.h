#pragma once
// The way into a feature as a player takes it: by its button of the main screen.
//
//     pressButton(tour, MainButton::bag);
#include "desktop/tour/Tour.h"
#include "mainui/screen/MainButton.h"

namespace desktop {

using zav::MainButton;

// Closes the full-screen windows that are open, and unfolds or folds the menu as needed. The menu stays as it is afterwards:
// fold it before a touch on the map.
void pressButton(Tour& tour, MainButton button);
void unfoldMenu(Tour& tour);
void foldMenu(Tour& tour);

std::string nameOf(MainButton button);  // for Tour::see()

}  // namespace desktop
