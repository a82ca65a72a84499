#include "map/guide/MenuCopy.h"

#include "core/ui/UiHelpers.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kBarHeight = 30;
}

MenuCopy::MenuCopy(MainButton target, bool isNew) : target_(target)
{
    if (isInMenu(target))
        unfold(isNew);
    else
        targetButton_ = add(pictureOfMainButton(target, true), placeOf(target));
    add(make<Sprite>(getUISpriteFrame("menu")), roundButtonPlace())->run(rotateTo(0.2f, isInMenu(target) ? 135 : 0));
    targetButton_->setVisible(!isNew);
}

bool MenuCopy::isShown(MainButton button) const { return button == target_ || isUnlocked(button); }

Point MenuCopy::placeOf(MainButton button) const
{
    return isInMenu(button) ? unfoldedPlace(button, [this](MainButton other) { return isShown(other); }) : helperPlace();
}

void MenuCopy::unfold(bool makesRoom)
{
    makeWayForMenuCopy();
    const Size barSize{director().size().width, kBarHeight};
    auto* bar = add(make<NineSlice>(getUISpriteFrame("Lv2BkCover"), barSize), {0, -kBarHeight});
    bar->setAnchor({0, 0});
    bar->run(moveTo(0.2f, {0, 0}));

    const auto wasShown = [=, this](MainButton other) { return isShown(other) && !(makesRoom && other == target_); };
    for (const MainButton which : mainButtons(MainButton::role, MainButton::system)) {
        if (!isShown(which)) continue;
        Node* button = add(pictureOfMainButton(which, which == target_), foldedPlace(which));
        button->setOpacity(0);
        button->run(fadeIn(0.8f));
        button->run(sequence(easeBackOut(moveTo(0.6f, unfoldedPlace(which, wasShown))),
                             moveTo(isInRow(which) ? 0.3f : 0.6f, placeOf(which))));
        if (which == target_) targetButton_ = button;
    }
}

void MenuCopy::sparkle()
{
    targetButton_->setVisible(true);
    add(make<Particles>("UI/iconParticle.plist"), targetPlace())->setScale(1.5f);
}

}  // namespace zav
