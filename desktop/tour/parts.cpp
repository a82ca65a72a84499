// The parts of the tour: one list for each package.
#include "desktop/tour/Tour.h"

namespace desktop {

TourParts kitParts();
TourParts loginParts();

TourParts tourParts()
{
    const std::vector<TourParts> lists{
        kitParts(),
        loginParts(),
    };
    TourParts all;
    for (const TourParts& list : lists) all.insert(all.end(), list.begin(), list.end());
    return all;
}

}  // namespace desktop
