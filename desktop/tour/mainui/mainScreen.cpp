/*
 * Reaches a main-screen button in a fixed order: toasts are waited out, open windows are closed
 * one at a time, the menu is toggled if its state differs from what the button needs, and then the
 * button is tapped by its name.
 */
#include "desktop/tour/mainui/mainScreen.h"

#include "Components/windows/UIWindow2.h"
#include "mainui/screen/MainUiLayer.h"

namespace desktop {

using namespace zav;

namespace {
void setMenu(Tour& tour, bool isUnfolded)
{
    tour.waitOutToast();
    // The count is checked before the tap, so up to four windows may close; a fifth round fails
    // the expectation.
    for (int closed = 0; UIWindow2::refrenceIndex > 0; ++closed) {
        tour.expect(closed < 4, "the windows over the main screen close");
        tour.tap("close");
        tour.settle();
        tour.turn();
    }
    if (MainUiLayer::live()->isMenuUnfolded() == isUnfolded) return;
    tour.turn(0.5f);  // a move that is under way would ignore the tap
    tour.tap("menu");
    tour.turn(0.65f);
    tour.expect(MainUiLayer::live()->isMenuUnfolded() == isUnfolded, "the menu has moved");
}
}  // namespace

void unfoldMenu(Tour& tour) { setMenu(tour, true); }
void foldMenu(Tour& tour) { setMenu(tour, false); }
std::string nameOf(MainButton button) { return std::string("button ") + lookOf(button).frame; }

void pressButton(Tour& tour, MainButton button)
{
    setMenu(tour, isInMenu(button));
    tour.tap(nameOf(button));
    tour.settle();
}

}  // namespace desktop
