#include "Components/buttons/UIAnimationMenu.h"

#include "Components/pictures/playFrames.h"
#include "core/ui/UiHelpers.h"

using namespace engine;

namespace zav {

static Ref<MenuItem> movingItem(const FrameList& frames, float secondsPerFrame, std::string_view pressedFrame,
                                UIAnimationMenu::Tap onTap)
{
    auto moving = make<Sprite>(), pressed = make<Sprite>(getUISpriteFrame(pressedFrame));
    playForever(moving.get(), frames, secondsPerFrame);
    auto item = make<MenuItem>(moving, pressed, nullptr, std::move(onTap));
    item->setAnchor({0, 0});
    item->setSize(pressed->size());
    return item;
}

UIAnimationMenu::UIAnimationMenu(const FrameList& frames, float secondsPerFrame, std::string_view pressedFrame, Tap onTap)
    : CCMyNormalMenu(movingItem(frames, secondsPerFrame, pressedFrame, std::move(onTap)))
{
    mark_ = add(make<Sprite>(getUISpriteFrame("intrestMark")), {0, size().height}, 1);
    mark_->setAnchor({0, 1});
    mark_->setVisible(false);
}

}  // namespace zav
