#include "desktop/tour/kit/samplePage.h"

#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

namespace desktop {

using namespace engine;
using namespace zav;

Layer* samplePage()
{
    Language::loadConfig();
    for (const char* sheet : {"commonUI", "UIAssets_1", "UIAssets_2", "UIAssets_3", "UIAssets_4", "mainUI", "KWUIAssets"})
        frames().addSheet("UI/" + std::string(sheet) + ".plist");
    auto scene = make<Scene>();
    director().run(scene);
    auto* page = scene->add(make<Layer>());
    tileScreen(*page);
    const Size screen = page->size(), panel{screen.width - 8, screen.height - 8};
    page->add(make<NineSlice>(getUISpriteFrame("bgPanel_A"), panel), screen.center());
    PopUpManager::initManager(scene->add(make<ColorLayer>(kBlack, 0)));
    return page;
}

}  // namespace desktop
