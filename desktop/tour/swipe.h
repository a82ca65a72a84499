#pragma once
// A swipe to the side, and the time that a page takes to settle. To the left, it turns to the next page.
#include "desktop/tour/Tour.h"

namespace desktop {

inline void swipe(Tour& tour, engine::Point from, float by)
{
    tour.drag(from, from + engine::Point{by, 0});
    tour.turn(0.7f);
}
inline void swipe(Tour& tour, std::string_view on, float by) { swipe(tour, tour.at(on), by); }

}  // namespace desktop
