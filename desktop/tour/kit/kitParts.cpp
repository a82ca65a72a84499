// The widget kit and the common windows, on pages of their own.
#include "desktop/tour/Tour.h"

namespace desktop {

void widgetsTour(Tour& tour);
void controlsTour(Tour& tour);
void rewardsTour(Tour& tour);
void windowsTour(Tour& tour);
void questionsTour(Tour& tour);
void pagesTour(Tour& tour);
void piecesTour(Tour& tour);

TourParts kitParts()
{
    return {
        {"kit-widgets", widgetsTour},  //
        {"kit-controls", controlsTour},   {"kit-rewards", rewardsTour}, {"kit-windows", windowsTour},
        {"kit-questions", questionsTour}, {"kit-pages", pagesTour},     {"kit-pieces", piecesTour},
    };
}

}  // namespace desktop
