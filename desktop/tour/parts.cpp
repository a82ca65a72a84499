// The tour, in the order it is played. A new part: its file beside this one, and a line here.
#include "desktop/tour/Tour.h"

namespace desktop {

void demoTour(Tour& tour);
void widgetsTour(Tour& tour);
void windowsTour(Tour& tour);

const std::vector<TourPart> kTour = {
    {"demo", demoTour},
    {"widgets", widgetsTour},
    {"windows", windowsTour},
};

}  // namespace desktop
