#pragma once
// Check boxes with a caption, in two looks. Its name() tells boxes of one window apart.
#include "Components/buttons/FixedMenus.h"

#include <functional>
#include <string>

namespace zav {

// The value is the box: whoever hears it looks whose it is.
inline constexpr std::string_view kCheckBoxChanged = " NOTE_CHECKBOX_CHANGED";

class CheckBox : public engine::Node {  // its place is the middle of the mark; its size reaches from there
public:
    void setSelected(bool selected, bool notify);
    bool getSelected() const { return selected_; }
    void setEnabled(bool enabled) { menu_->setEnabled(enabled); }
    void setLabel(const std::string& caption) { label_->setString(caption); }
    engine::TouchNode* control() const { return menu_; }  // for a modal window that hands touches on

protected:
    CheckBox(const std::string& caption, const char* unchecked, const char* checked, engine::Point labelPlace);

    CCMyNormalMenu* menu_;
    ShaderLabelFX* label_;

    virtual void tapped() { setSelected(!selected_, true); }

private:
    engine::Ref<engine::Sprite> unchecked_, checked_;
    engine::MenuItem* item_;
    bool selected_ = false;
};

class UICheckBox2 : public CheckBox {
public:
    // onTap hears what the finger chose, not what the code sets.
    explicit UICheckBox2(const std::string& caption, std::function<void(bool selected)> onTap = {});

private:
    void tapped() override;
    std::function<void(bool)> onTap_;
};

class UICheckBox3 : public CheckBox {
public:
    explicit UICheckBox3(const std::string& caption);
};

}  // namespace zav
