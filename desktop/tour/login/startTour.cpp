// From the launch to the start page, to the server list and back.
#include "Components/windows/LoaderManager.h"
#include "core/config/MapModelLocator.h"
#include "desktop/tour/Tour.h"

namespace desktop {

using namespace zav;

void startTour(Tour& tour)
{
    tour.turn(1);
    tour.picture("the maker's sign");
    tour.waitUntil("the game unpacks", [] { return LoaderManager::getLoader(); });
    tour.snapshot("the first launch unpacks");
    tour.waitFor(MapModelLocator::getLoadingTipsByIndex(1));
    tour.snapshot("loading");

    tour.waitFor("enterBtn", 60);
    tour.turn(0.4f);
    tour.waitFor("serverLabel");
    tour.turn(0.5f);
    tour.picture("start page");
    tour.turn(4);
    tour.picture("start page after a while");

    tour.tap("serverBtn");
    tour.turn(0.4f);
    tour.picture("server list");
    tour.tap("风林火山");
    tour.turn(0.1f);
    tour.picture("another server is chosen");

    tour.tap("gongGaoBtn");
    tour.picture("announcement");
    tour.tap("close");
    tour.tap("gongluebtn");
    tour.picture("guide");
    tour.tap("close");
}

}  // namespace desktop
