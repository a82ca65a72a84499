#include "map/figures/BoxRoleView.h"

#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/pictures/playFrames.h"
#include "engine/base/Notifications.h"
#include "engine/ui/Menu.h"
#include "map/figures/effects.h"
#include "map/scene/MapDataProxy.h"

namespace zav {

using namespace engine;

BoxRoleView::BoxRoleView(int column, int row)
{
    setTouchEnabled(false);
    setPosition(footPoint(float(column - 1), float(row)));
    sprite_->run(sequence(delay(kEffectDelay), animate(effectFrames("chest", "fallingchest"), kEffectFrameSeconds),
                          call([this] { waitForTap(); })));
}

void BoxRoleView::waitForTap()
{
    const auto area = make<Node>();
    area->setSize({100, 140});
    const auto button = make<MenuItem>(area);
    button->setName("chest");
    button->setPosition(0, 60);
    Menu* menu = add(make<Menu>(Menu::Items{button}), Point{});
    button->setTap([this, menu] {
        menu->removeSelf();
        open();
    });
}

void BoxRoleView::open()
{
    playOnce(sprite_, effectFrames("chest", "openningchest"), kEffectFrameSeconds, [] {
        post(kChestOpened);
        mapData().box.isWaiting = false;
    });
}

}  // namespace zav
