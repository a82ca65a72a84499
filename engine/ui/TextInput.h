#pragma once
// Typed text. A TextField shows what is typed where it stands; an EditBox adds background, placeholder and limits.
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Touch.h"

#include <functional>

namespace engine {

// Only one field is attached to the keyboard at a time.
class TextField : public Node {  // anchor (0.5, 0.5)
public:
    // Each may refuse by giving back true.
    struct Delegate {
        std::function<bool(TextField&)> attach, detach;
        std::function<bool(TextField&, std::string_view text)> insert, erase;
    };
    TextField(std::string placeholder, float fontSize, std::string font = "Arial");

    bool attach();
    bool detach();
    bool isAttached() const;
    void setDelegate(Delegate delegate) { delegate_ = std::move(delegate); }
    void setText(std::string text);
    const std::string& text() const { return text_; }
    size_t length() const;  // characters
    void setPlaceholder(std::string text, Color color = kGray);
    void setHidden(bool hidden);  // shows a star for each character
    Label& label() { return *label_; }
    void setColor(Color color) override;

    virtual void insertText(std::string_view text);  // from the keyboard; "\n" ends the input
    virtual void eraseLast();

private:
    void showText();
    std::string text_, placeholder_;
    Color placeholderColor_ = kGray;
    bool hidden_ = false;
    Delegate delegate_;
    Label* label_;
};

enum class Keyboard { text, number, email, url, phone, decimal };

class EditBox : public TouchNode {  // anchor (0.5, 0.5)
public:
    struct Events {
        std::function<void(EditBox&)> began, changed, ended, returned;
    };
    EditBox(Size size, Ref<NineSlice> background, float fontSize = 12, int priority = -128);

    void setText(std::string text);
    const std::string& text() const;
    void setPlaceholder(std::string text, Color color = kGray);
    void setLongest(size_t characters);  // 0 = no limit
    void setKeyboard(Keyboard keyboard) { keyboard_ = keyboard; }
    void setHidden(bool hidden);
    void setFontColor(Color color);
    void setFontSize(float size);
    void setEvents(Events events) { events_ = std::move(events); }
    void setEnabled(bool enabled) { enabled_ = enabled; }
    TextField& field() { return *field_; }

    bool touchBegan(const Touch&) override;
    void touchEnded(const Touch&) override;

private:
    TextField* field_;
    size_t longest_ = 0;
    Keyboard keyboard_ = Keyboard::text;
    Events events_;
    bool enabled_ = true;
};

// --- from the host
void typeText(std::string_view text);
void typeBackspace();

}  // namespace engine
