// From the launch to the choice of a role, and what is downloaded later.
#include "desktop/tour/Tour.h"

namespace desktop {

void startTour(Tour& tour);
void rolesTour(Tour& tour);
void preloadTour(Tour& tour);

TourParts loginParts() { return {{"login-start", startTour}, {"login-roles", rolesTour}, {"login-later-levels", preloadTour}}; }

}  // namespace desktop
