#pragma once
// What the player does while all that the server answers is still on its way.
#include "desktop/tour/Tour.h"
#include "sandbox/server/PracticeServer.h"

namespace desktop {

template <class Hands>
void beforeTheReplies(Tour& tour, Hands act)
{
    tour.server().holdReplies(true);
    act();
    tour.server().holdReplies(false);
    tour.settle();
}

}  // namespace desktop
