// What no window shows side by side: every skin of a button in every state, every colour, every gold question.
#include "desktop/tour/Tour.h"

namespace desktop {

void widgetsTour(Tour& tour);
void questionsTour(Tour& tour);

TourParts kitParts() { return {{"kit-widgets", widgetsTour}, {"kit-questions", questionsTour}}; }

}  // namespace desktop
