#include "Components/texts/CursorTextField.h"

using namespace engine;

namespace zav {

static constexpr float kFontSize = 32;

CursorTextField::CursorTextField(std::string placeholder) : TextField(std::move(placeholder), kFontSize)
{
    cursor_ = add(make<Shapes>());
    cursor_->fill({0, -kFontSize / 2, 2, kFontSize}, kWhite);
    cursor_->run(repeatForever(sequence(fadeOut(0.25f), fadeIn(0.25f))));
    cursor_->setVisible(false);
}

void CursorTextField::placeCursor() { cursor_->setPosition(text().empty() ? 0 : size().width, size().height / 2); }

void CursorTextField::insertText(std::string_view text)
{
    TextField::insertText(text);
    placeCursor();
}

void CursorTextField::eraseLast()
{
    TextField::eraseLast();
    placeCursor();
}

void CursorTextField::onAttached()
{
    placeCursor();
    cursor_->setVisible(true);
}

void CursorTextField::touchEnded(const Touch& touch)
{
    const Point moved = touch.position - touch.start;
    if (int(moved.x) != 0 || int(moved.y) != 0) return;  // a drag
    if (isInTextField(touch))
        openIME();
    else
        closeIME();
}

}  // namespace zav
