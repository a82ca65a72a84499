#include "mainui/screen/IconButton.h"

#include "Components/buttons/UIAnimationMenu.h"
#include "core/ui/UiHelpers.h"

namespace zav {

using namespace engine;

IconButton::IconButton(MainButton which, const Tap& onTap) : which(which), face_(add(make<Node>()))
{
    setName(std::string("button ") + lookOf(which).frame);
    setAnchor(kCentred);
    setPassesOpacity(true);
    face_->setPassesOpacity(true);

    Menu* menu = face_->add(makeMenu([=] { onTap(which); }));
    if (!onTap) menu->ignoreTouches();
    setSize(menu->size());

    if (const char* words = lookOf(which).caption) {
        auto* caption = face_->add(createBMFontWith(words, "Fonts/iconFnt.fnt"), {size().width / 2, 8});
        caption->setScale(isMoving(which) ? 0.75f : 0.85f);
    }
    mark_ = add(make<Sprite>(getUISpriteFrame("intrestMark")), size().center() + Point{-12, 17});
    mark_->setVisible(false);
}

Ref<Menu> IconButton::makeMenu(std::function<void()> onTap)
{
    const MainButtonLook& look = lookOf(which);
    if (isMoving(which)) {
        sheet_ = holdSheet(look.frame);
        return make<UIAnimationMenu>(SpriteFrameManager::getFightFrames(look.frame), 0.1f, look.pressedFrame, std::move(onTap));
    }
    auto normal = make<Sprite>(getUISpriteFrame(look.frame));
    normal_ = normal.get();
    auto pressed = make<Sprite>(getUISpriteFrame(look.pressedFrame));
    if (which == MainButton::chat) pressed->setColor(kPressedTint);
    auto item = make<MenuItem>(normal, pressed, nullptr, std::move(onTap));
    item->setAnchor({0, 0});
    return make<CCMyNormalMenu>(item);
}

void IconButton::setLit(bool isLit)
{
    if (normal_) normal_->setFrame(getUISpriteFrame(isLit ? lookOf(which).pressedFrame : lookOf(which).frame));
}

void IconButton::setBlinking(bool blinks)
{
    if (isBlinking_ == blinks) return;
    isBlinking_ = blinks;
    face_->stopActions();
    face_->run(blinks ? repeatForever(sequence(fadeOut(0.5f), delay(0.1f), fadeIn(0.5f))) : fadeTo(0.1f, 255));
}

}  // namespace zav
