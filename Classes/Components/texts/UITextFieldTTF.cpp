#include "Components/texts/UITextFieldTTF.h"

#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

#include <utility>

using namespace engine;

namespace zav {

static constexpr Point kRise{0, 100};

// In the next turn: whoever else is told of the tap must stand where the player saw him.
static void displace(const Weak<Node>& scene, Point by)
{
    onMainThread([=] {
        if (scene) scene->setPosition(scene->position() + by);
    });
}

UITextFieldTTF::UITextFieldTTF(std::string placeholder, float fontSize) : TextField(std::move(placeholder), fontSize)
{
    takeTouches(0, false);
}

void UITextFieldTTF::touchEnded(const Touch& touch)
{
    if (isInTextField(touch))
        openIME();
    else
        closeIME();
}

void UITextFieldTTF::onAttached()
{
    if (!displaces_ || !director().scene()) return;
    raised_ = director().scene();
    displace(raised_, kRise);
    onMainThread([field = Weak<TextField>(this)] {
        if (field && field->isAttached()) field->attach();  // the phone is told where it stands now
    });
}

void UITextFieldTTF::onDetached()
{
    if (raised_) displace(std::exchange(raised_, nullptr), kRise * -1);
}

}  // namespace zav
