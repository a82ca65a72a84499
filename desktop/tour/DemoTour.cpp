// The parts of the 2D layer, shown by the demo scene.
#include "desktop/tour/Tour.h"

namespace desktop {

void demoTour(Tour& tour)
{
    tour.picture("village");

    tour.tap("改名");
    tour.type("风之子\n");
    tour.tap({420, 100});
    tour.turn(0.8f);
    tour.picture("the renamed hero walks");

    tour.tap("伙伴");
    tour.turn(0.5f);
    tour.picture("companions");
    tour.drag({240, 120}, {240, 200});
    tour.turn(1);
    tour.picture("the list has moved");

    tour.tap("close");
    tour.turn(0.3f);
    tour.tap("消息");
    tour.picture("a message");
    tour.tap("OK");
}

}  // namespace desktop
