#pragma once
// Getting past stories and the tutorial.
#include "desktop/tour/Tour.h"

namespace desktop {

void readStory(Tour& tour);     // to its end, if one is playing
void hearGuideOut(Tour& tour);  // waits until her talk may be closed, and closes it
// For a journey about something else: newly opened modules, mask and talk go at once, without a touch.
void skipGuide();

}  // namespace desktop
