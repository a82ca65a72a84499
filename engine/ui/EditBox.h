#pragma once
// A text field in a box: background, placeholder, limits and a cursor. A tap on it opens the keyboard, one elsewhere closes it.
#include "engine/draw/Shapes.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextField.h"

namespace engine {

class EditBox : public TouchNode {  // anchor (0.5, 0.5)
public:
    struct Events {
        Callback<EditBox> began = {}, changed = {}, ended = {}, returned = {};
    };
    EditBox(Size size, Ref<NineSlice> background, float fontSize = 12, int priority = -128);

    void setText(std::string text);
    const std::string& text() const { return field_->text(); }
    void setPlaceholder(std::string text, Color color = kGray);
    void setLongest(size_t characters) { longest_ = characters; }           // 0 = no limit
    void setKeyboard(Keyboard keyboard) { field_->setKeyboard(keyboard); }  // what cannot be typed on it is left out
    void setHidden(bool hidden);
    void setFontColor(Color color);
    void setFontSize(float size);
    void setEvents(Events events) { events_ = std::move(events); }
    void setEnabled(bool enabled) { enabled_ = enabled; }
    TextField& field() const { return *field_; }

    bool touchBegan(const Touch&) override;
    void touchEnded(const Touch&) override;

private:
    class Field;
    void type(std::string_view text);
    void showEnd();  // of a text that is wider than the box, while it is typed

    Ref<Node> inside_;
    Ref<TextField> field_;
    Ref<Shapes> cursor_;
    Ref<TouchNode> elsewhere_;
    size_t longest_ = 0;
    Events events_;
    bool enabled_ = true;
};

}  // namespace engine
