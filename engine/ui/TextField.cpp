#include "engine/ui/TextField.h"

#include "engine/draw/Font.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace engine {

namespace {
Weak<TextField>& attached()
{
    static auto* field = new Weak<TextField>;
    return *field;
}

bool beginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

// Where a node lies in the frame: pixels, y down.
Rect inFrame(const Node& node)
{
    const Size frame = director().frameSize();
    const Point first = director().toDesign({0, 0}), last = director().toDesign({frame.width, frame.height});
    const Rect r = node.toWorld().bounds({{0, 0}, node.size()});
    const float x = frame.width / (last.x - first.x), y = frame.height / (last.y - first.y);
    return {(r.left() - first.x) * x, (r.top() - first.y) * y, r.size.width * x, -r.size.height * y};
}
}  // namespace

size_t characters(std::string_view text) { return size_t(std::ranges::count_if(text, beginsCharacter)); }

std::string_view firstCharacters(std::string_view text, size_t count)
{
    size_t end = 0;
    while (end < text.size() && (count > 0 || !beginsCharacter(text[end])))
        if (beginsCharacter(text[end++])) --count;
    return text.substr(0, end);
}

TextField::TextField(std::string placeholder, float fontSize) : placeholder_(std::move(placeholder))
{
    setAnchor({0.5f, 0.5f});
    label_ = add(make<Label>("", fontSize));
    label_->setAnchor({0, 0});
    showText();
}

void TextField::attach()
{
    const bool isNew = !isAttached();
    if (isNew && attached()) attached()->detach();
    attached() = this;
    // Also when it is attached already: the player may have hidden the keyboard.
    if (host()) host()->startTextInput(inFrame(*this), hidden_ ? Keyboard::password : keyboard_);
    if (isNew) onAttached();
}

void TextField::detach()
{
    if (!isAttached()) return;
    attached() = nullptr;
    if (host()) host()->stopTextInput();
    onDetached();
}

bool TextField::isAttached() const { return attached() == this; }

bool isWriting(Node* within)
{
    return findNode(within, [](Node& node) {
        const auto* field = dynamic_cast<TextField*>(&node);
        return field && (field->isAttached() || !field->text().empty());
    });
}

void closeKeyboardUnder(const Node& cover)
{
    if (attached() && attached()->liesUnder(cover)) attached()->detach();
}

void TextField::onExit()
{
    TouchNode::onExit();
    detach();
}

void TextField::setText(std::string text)
{
    text_ = std::move(text);
    showText();
}

size_t TextField::length() const { return characters(text_); }

void TextField::eraseLast()
{
    size_t end = text_.size();
    do {
        while (end > 0 && !beginsCharacter(text_[--end])) {
        }
    } while (end > 0 && isInvisible(fromUtf8(text_.substr(end)).front()));
    setText(text_.substr(0, end));
}

void TextField::setPlaceholder(std::string text, Color color)
{
    placeholder_ = std::move(text);
    placeholderColor_ = color;
    showText();
}

void TextField::setHidden(bool hidden)
{
    hidden_ = hidden;
    showText();
}

void TextField::setColor(Color color)
{
    TouchNode::setColor(color);
    showText();
}

void TextField::setOpacity(int opacity)
{
    TouchNode::setOpacity(opacity);
    label_->setOpacity(opacity);
}

void TextField::showText()
{
    label_->setText(text_.empty() ? placeholder_ : hidden_ ? std::string(length(), '*') : text_);
    label_->setColor(text_.empty() ? placeholderColor_ : color());
    setSize(label_->size());
}

void typeText(std::string_view text)
{
    const size_t end = text.find('\n');
    if (attached() && end != 0) attached()->insertText(text.substr(0, end));
    if (attached() && end != std::string_view::npos) attached()->onReturn();
}

void typeBackspace()
{
    if (attached()) attached()->eraseLast();
}

}  // namespace engine
