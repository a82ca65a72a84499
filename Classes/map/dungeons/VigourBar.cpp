#include "map/dungeons/VigourBar.h"

#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "mainui/mainui.h"
#include "map/dungeons/dungeons.h"
#include "map/scene/MapScene.h"

namespace zav {

namespace {
constexpr int kVigour = 2010, kBuy = 8015;
}  // namespace

VigourBar::VigourBar(std::function<bool()> mayBuy)
{
    const engine::Rect plate(0, -10, 85, 20);
    box(plate, "PropertyBk");
    label(plate.center(), [] { return text(kVigour, usableVigour(), usableVigour() - hero().phyPower); }, {.anchor = kCentred});
    refreshOn(kVigourChanged);
    refreshOn(kSceneBuffsChanged);
    if (!PlayerDataProxy::isModuleOpen(kVigourModule)) return;
    button({plate.right() + 40, 0}, text(kBuy), [mayBuy = std::move(mayBuy)] {
        if (g_MapScene && mayBuy()) g_MapScene->buyTiliHandler();
    });
}

}  // namespace zav
