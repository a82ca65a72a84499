// The art of later levels on its way: the small picture on the main screen, the window behind it, and the question on a mobile
// network.
#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "ResLoader/predownload/PreDownloadInterativeNode.h"
#include "ResLoader/predownload/PreLoadTipView.h"
#include "core/ui/PopUpManager.h"
#include "desktop/tour/Tour.h"
#include "engine/engine.h"

namespace desktop {

using namespace engine;
using namespace zav;

void preloadTour(Tour& tour)
{
    tour.reachStartPage();
    auto scene = make<Scene>();
    director().run(scene);
    scene->add(make<Sprite>("UI/index_bg.png"), director().center());
    scene->add(make<PreDownloadInterativeNode>(), {40, 210});
    PopUpManager::initManager(scene->add(make<ColorLayer>(kBlack, 0)));

    AssetsPreDownloadController& downloads = *AssetsPreDownloadController::getInstance();
    tour.tap("later levels");
    tour.turn();
    tour.picture("later levels, paused");
    tour.tap("speed");
    tour.tap("开始");
    tour.waitFor("已下载 1/3");
    tour.snapshot("later levels on their way");
    tour.waitUntil("all levels", [&] { return !downloads.getCurrentDownloadInfo(); });
    tour.turn();
    tour.picture("later levels are here");
    tour.tap("关闭");
    tour.turn(0.5f);

    PopUpManager::addPopUp(make<PreLoadTipView>());
    tour.turn(0.5f);
    tour.picture("question on a mobile network");
    PopUpManager::dispose();
}

}  // namespace desktop
