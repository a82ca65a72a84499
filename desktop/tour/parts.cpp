// The tour, in the order it is played. A new part: its file beside this one, and a line here.
#include "desktop/tour/Tour.h"

namespace desktop {

void startTour(Tour& tour);
void rolesTour(Tour& tour);
void widgetsTour(Tour& tour);
void controlsTour(Tour& tour);
void rewardsTour(Tour& tour);
void windowsTour(Tour& tour);
void questionsTour(Tour& tour);
void pagesTour(Tour& tour);
void preloadTour(Tour& tour);

const std::vector<TourPart> kTour = {
    {"start", startTour},
    {"roles", rolesTour},
    {"widgets", widgetsTour},
    {"controls", controlsTour},
    {"rewards", rewardsTour},
    {"windows", windowsTour},
    {"questions", questionsTour},
    {"pages", pagesTour},
    {"later levels", preloadTour},
};

}  // namespace desktop
