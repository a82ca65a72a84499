#include "Components/texts/UITextFieldTTF.h"

#include "engine/scene/Director.h"

using namespace engine;

namespace zav {

static constexpr Point kRise{0, 100};

UITextFieldTTF::UITextFieldTTF(std::string placeholder, float fontSize) : TextField(std::move(placeholder), fontSize)
{
    takeTouches(0, false);
}

bool UITextFieldTTF::touchBegan(const Touch& touch)
{
    if (isInTextField(touch))
        openIME();
    else
        closeIME();
    return true;
}

void UITextFieldTTF::onAttached()
{
    if (!displaces_ || !director().scene()) return;
    raised_ = director().scene();
    raised_->setPosition(raised_->position() + kRise);
}

void UITextFieldTTF::onDetached()
{
    if (raised_) raised_->setPosition(raised_->position() - kRise);
    raised_ = nullptr;
}

}  // namespace zav
