#include "ResLoader/predownload/PreDownloadInterativeNode.h"

#include "ResLoader/predownload/AssetsPreDownloadController.h"
#include "ResLoader/predownload/PreLoadView.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Notifications.h"
#include "engine/ui/Menu.h"

namespace zav {

using namespace engine;

PreDownloadInterativeNode::PreDownloadInterativeNode()
{
    const Ref<Sprite> figure = preloadFigure();
    const auto turnPages = [figure](bool isOn) { isOn ? figure->resume() : figure->pause(); };
    turnPages(AssetsPreDownloadController::getInstance()->getDownloadState());

    auto opens = make<MenuItem>(figure, nullptr, nullptr, [] { PopUpManager::addPopUp(true, make<PreLoadView>()); });
    opens->setName("later levels");
    add(make<Menu>(Menu::Items{opens}));
    observe<bool>(this, kPreDownloadSwitched, [turnPages](auto isRunning) { turnPages(isRunning); });
    observe(this, kAllLevelsAreHere, [this] { removeSelf(); });
}

}  // namespace zav
