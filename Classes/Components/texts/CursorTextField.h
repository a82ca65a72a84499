#pragma once
// A line of large typed text with a blinking cursor at its end. Whoever shows it calls takeTouches() for it.
#include "engine/draw/Shapes.h"
#include "engine/ui/TextField.h"

namespace zav {

class CursorTextField : public engine::TextField {
public:
    explicit CursorTextField(std::string placeholder);

    void openIME() { attach(); }
    void closeIME() { detach(); }
    bool isInTextField(const engine::Touch& touch) const { return holds(touch.position); }

    void insertText(std::string_view text) override;
    void eraseLast() override;
    bool touchBegan(const engine::Touch&) override { return true; }
    void touchEnded(const engine::Touch&) override;  // a tap on it opens the keyboard, one elsewhere closes it

protected:
    void onAttached() override;
    void onDetached() override { cursor_->setVisible(false); }

private:
    void placeCursor();
    engine::Shapes* cursor_;
};

}  // namespace zav
