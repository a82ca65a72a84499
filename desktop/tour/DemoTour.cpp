#include "desktop/tour/Tour.h"

namespace desktop {

void demoTour(Tour& tour)
{
    tour.picture("village");
    tour.tap({400, 60});
    tour.turn(0.6f);
    tour.picture("the hero walks");
}

}  // namespace desktop
