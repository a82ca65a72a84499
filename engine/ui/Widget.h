#pragma once
// One widget of a layout file: a named place with the picture, text or control that does its work.
#include "engine/scene/Touch.h"
#include "engine/ui/Control.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Json;

class Widget : public TouchNode {
public:
    enum class Kind { panel, image, label, bitmapLabel, button, checkBox, textField, slider, scrollPanel };

    explicit Widget(const Json& description);  // and all below it; Layout.h says how it is written
    Kind kind() const { return kind_; }
    Widget* find(std::string_view name);  // itself or one below, at any depth; null when there is none

    // What does the work, when it is of that type: a Sprite, NineSlice, Label, BitmapLabel, MenuItem (the looks of a button or
    // check box), EditBox, Slider or ScrollView.
    template <class T>
    T* part() const
    {
        return dynamic_cast<T*>(part_);
    }
    Node& inside();  // where own nodes go: a scroll panel's container, else the widget itself

    void setText(std::string text);  // of a label, a button's caption, a text field
    std::string text() const;
    void setPicture(std::string_view frameOrFile);  // of a panel, an image, a button's normal look
    void setTouchable(bool touchable);
    void onTap(Callback<Widget> f);  // makes it touchable
    void setEnabled(bool enabled);   // a button that is not looks so
    bool isEnabled() const { return enabled_; }
    void setChecked(bool checked);
    bool isChecked() const { return checked_; }
    void setPercent(float percent);  // of a slider
    float percent() const;

    void setSize(Size size) override;
    void setColor(Color color) override;  // of its picture and its text
    void setOpacity(int opacity) override;

    bool touchBegan(const Touch&) override;
    void touchMoved(const Touch&) override;
    void touchEnded(const Touch&) override;
    void touchCancelled(const Touch&) override;
    void onEnter() override;

private:
    void makePart(const Json& description);
    void fit();  // picture and text to the widget's size, or the widget to theirs
    void press(bool pressed);
    bool isTap(const Touch& touch) const;

    Kind kind_;
    Node* part_ = nullptr;     // null for a panel without a picture
    Node* caption_ = nullptr;  // of a button
    Node* tick_ = nullptr;     // of a check box
    std::optional<Size> asked_;
    bool touchable_ = false, checked_ = false, enabled_ = true;
    Callback<Widget> onTap_;
};

}  // namespace engine
