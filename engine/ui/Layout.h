#pragma once
// Windows drawn in a layout editor. A file is read once and can be built many times; it gives a tree of widgets, found by
// name at any depth.
#include "engine/scene/Touch.h"

#include <functional>
#include <string>
#include <string_view>

namespace engine {

class Widget : public TouchNode {
public:
    enum class Kind { panel, image, label, bitmapLabel, button, checkBox, textField, slider, scrollPanel };

    explicit Widget(Kind kind) : kind_(kind) {}
    Kind kind() const { return kind_; }
    Widget* find(std::string_view name);  // itself or one below; null when there is none

    void setText(std::string text);
    std::string text() const;
    void setPicture(std::string_view frameOrFile);
    void setTouchable(bool touchable);
    void onTap(std::function<void(Widget&)> f) { onTap_ = std::move(f); }
    void setEnabled(bool enabled);  // a button that is not looks so
    void setChecked(bool checked);
    bool isChecked() const { return checked_; }
    void setPercent(float percent);  // of a slider
    float percent() const { return percent_; }

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;

private:
    friend class LayoutReader;
    Kind kind_;
    bool checked_ = false, enabled_ = true;
    float percent_ = 0;
    std::function<void(Widget&)> onTap_;
};

// Null, with a log line, when the file is missing or damaged.
Ref<Widget> buildLayout(std::string_view file);

// The game's own rule for captions: gets the widget's name and its stored text, gives the text to show.
void setLayoutTexts(std::function<std::string(std::string_view name, std::string_view text)> rule);

}  // namespace engine
