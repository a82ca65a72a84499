#pragma once
// Typed text, shown where it stands. One field at a time is attached to the keyboard. It takes no touches by itself: who
// builds on it decides what a tap does.
#include "engine/Host.h"
#include "engine/draw/Label.h"
#include "engine/scene/Touch.h"

#include <string>
#include <string_view>

namespace engine {

class TextField : public TouchNode {  // anchor (0.5, 0.5); as large as the text it shows
public:
    TextField(std::string placeholder, float fontSize);

    void attach();
    void detach();
    bool isAttached() const;

    void setText(std::string text);
    const std::string& text() const { return text_; }
    size_t length() const;  // characters, not bytes
    void setPlaceholder(std::string text, Color color = kGray);
    void setHidden(bool hidden);  // shows a star for each character
    void setKeyboard(Keyboard keyboard) { keyboard_ = keyboard; }
    Keyboard keyboard() const { return keyboard_; }
    Label& label() { return *label_; }
    void setColor(Color color) override;  // of the text, not of the placeholder
    void setOpacity(int opacity) override;
    void onExit() override;

    // From the keyboard. The text has no line end; that one calls onReturn().
    virtual void insertText(std::string_view text) { setText(text_ + std::string(text)); }
    virtual void eraseLast();  // one character that is seen
    virtual void onReturn() { detach(); }

protected:
    virtual void onAttached() {}
    virtual void onDetached() {}

private:
    void showText();

    std::string text_, placeholder_;
    Color placeholderColor_ = kGray;
    bool hidden_ = false;
    Keyboard keyboard_ = Keyboard::text;
    Label* label_;
};

bool isWriting(Node* within);                // one of its fields has the keyboard, or holds a text
void closeKeyboardUnder(const Node& cover);  // it hides what he types, and no tap there would close it

// --- from the host: to the attached field
void typeText(std::string_view text);
void typeBackspace();

size_t characters(std::string_view text);                               // of UTF-8 text
std::string_view firstCharacters(std::string_view text, size_t count);  // never cuts one in two

}  // namespace engine
