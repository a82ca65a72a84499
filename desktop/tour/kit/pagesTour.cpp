// Pages that do not come from the program itself: one that a script brings, and one of the operator's web pages.
#include "core/app/pageAddresses.h"
#include "core/script/ZavScript.h"
#include "core/ui/FMLayerWebView.h"
#include "core/ui/PopUpManager.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/samplePage.h"

namespace desktop {

using namespace zav;
using namespace engine;

void pagesTour(Tour& tour)
{
    Node* below = samplePage();
    g_luaScript.loadScripts();
    PopUpManager::addPopUp(g_luaScript.getGameActivity(0, 1));
    tour.turn(0.5f);
    tour.picture("a page of the scripts");
    tour.tap("close");
    tour.turn(0.5f);

    auto* page = below->add(make<FMLayerWebView>(), {90, 40});
    page->setSize({300, 240});
    page->showWebView(getAnnouncementURL());
    tour.picture("a web page");
}

}  // namespace desktop
