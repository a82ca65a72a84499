// The art of later levels on its way: the small picture on the main screen, the window behind it, and the question on a mobile
// network.
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "core/app/Shell.h"
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"

namespace desktop {

using namespace zav;

namespace {
// Stands in for the desktop's shell while it lives.
class Phone : public Shell {
public:
    Phone() { setShell(this); }
    ~Phone() override { setShell(&desktop_); }
    bool isWifiEnabled() override { return hasWifi; }
    bool is3GEnabled() override { return !hasWifi; }

    bool hasWifi = false;

private:
    Shell& desktop_ = shell();
};
}  // namespace

void preloadTour(Tour& tour)
{
    constexpr int kStart = 2432, kOk = 3103, kClose = 11067;
    tour.reachStartPage();
    Phone phone;
    tour.enterAsNewRole();
    tour.command("buff 1");
    tour.picture("on the main screen");

    tour.tap("later levels");
    tour.picture("later levels, paused");
    tour.tap("speed");
    tour.tap(text(kStart));
    tour.picture("question on a mobile network");
    tour.tap(text(kOk));
    tour.waitFor(text(kStart));
    tour.picture("one band is here");
    tour.tap(text(kClose));

    phone.hasWifi = true;
    tour.tap("later levels");
    tour.tap(text(kStart));
    tour.waitUntil("all levels", [] { return !AssetsPreDownloadController::getInstance()->getCurrentDownloadInfo(); });
    tour.picture("later levels are here");
    tour.tap(text(kClose));
    tour.seeNo("later levels");
}

}  // namespace desktop
