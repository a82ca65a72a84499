// From the launch to the choice of a role, what is downloaded, and what leads back to the start page.
#include "desktop/tour/Tour.h"

namespace desktop {

void startTour(Tour& tour);
void rolesTour(Tour& tour);
void preloadTour(Tour& tour);
void updateTour(Tour& tour);
void pauseTour(Tour& tour);
void absenceTour(Tour& tour);
void channelTour(Tour& tour);

TourParts loginParts()
{
    return {{"login-start", startTour},    {"login-roles", rolesTour}, {"login-later-levels", preloadTour},
            {"login-update", updateTour},  {"login-pause", pauseTour}, {"login-absence", absenceTour},
            {"login-channel", channelTour}};
}

}  // namespace desktop
