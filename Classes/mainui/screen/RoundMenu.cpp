#include "mainui/screen/RoundMenu.h"

#include "Components/buttons/FixedMenus.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Scheduler.h"
#include "map/MapMode.h"
#include "map/scene/MapScene.h"

namespace zav {

using namespace engine;

namespace {
constexpr float kBarHeight = 30;
constexpr float kBusySeconds = 0.5f;  // so long after a move has begun, the round button takes no tap
constexpr std::string_view kBusy = "busy";

bool isOffered(MainButton button)
{
    return isUnlocked(button) && (button != MainButton::worldMap || MapScene::mapType() == kTownMap);
}
}  // namespace

void runInstead(Node& node, Ref<Action> action)
{
    node.stopActions();
    node.run(std::move(action));
}

RoundMenu::RoundMenu(Events events) : events_(std::move(events))
{
    takeTouches(0);
    bar_ = add(make<NineSlice>(getUISpriteFrame("Lv2BkCover"), Size{size().width, kBarHeight}), {0, -kBarHeight});
    bar_->setAnchor({0, 0});

    for (const MainButton which : mainButtons(MainButton::role, MainButton::system)) {
        auto* button = add(make<IconButton>(which, events_.tapped), foldedPlace(which));
        button->setOpacity(0);
        button->setVisible(false);
        buttons_.push_back(button);
    }

    auto round = make<MenuItem>(make<Sprite>(getUISpriteFrame("menu")), nullptr, nullptr, [this] { toggle(); });
    round->setName("menu");
    round_ = round.get();
    auto* menu = add(make<CCMyNormalMenu>(round), roundButtonPlace());
    mark_ = menu->add(make<Sprite>(getUISpriteFrame("intrestMark")), {-15, 15});
    mark_->setName("menu mark");
    mark_->setVisible(false);
}

bool RoundMenu::touchBegan(const Touch&)
{
    if (!isUnfolded_) return false;
    setUnfolded(false);
    return true;
}

void RoundMenu::toggle()
{
    if (events_.mayToggle() && !isScheduled(this, kBusy)) setUnfolded(!isUnfolded_);
}

void RoundMenu::setUnfolded(bool unfolds)
{
    if (isUnfolded_ == unfolds) return;
    isUnfolded_ = unfolds;
    setCovers(unfolds ? Covers::screen : Covers::nothing);
    after(this, kBusySeconds, kBusy, [] {});
    if (unfolds)
        unfold();
    else
        fold();
    events_.moves(unfolds);
}

void RoundMenu::unfold()
{
    runInstead(*round_, rotateTo(0.2f, -135));
    runInstead(*bar_, moveTo(0.2f, {0, 0}));
    for (IconButton* button : buttons_) {
        if (!isOffered(button->which)) continue;
        button->setVisible(true);
        button->setShut(false);
        runInstead(*button, together(easeBackOut(moveTo(0.3f, unfoldedPlace(button->which, isOffered))), fadeTo(0.6f, 255)));
    }
}

void RoundMenu::fold()
{
    runInstead(*round_, rotateTo(0.2f, 0));
    runInstead(*bar_, moveTo(0.3f, {0, -kBarHeight}));
    for (IconButton* button : buttons_) {
        button->setShut(true);
        runInstead(*button, sequence(together(moveTo(0.4f, foldedPlace(button->which)), fadeTo(0.2f, 0)), hide()));
    }
}

}  // namespace zav
