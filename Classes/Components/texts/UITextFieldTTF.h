#pragma once
// A line of typed text that can raise the screen above the keyboard. A tap on it opens the keyboard, one elsewhere closes it.
#include "engine/ui/TextField.h"

namespace zav {

class UITextFieldTTF : public engine::TextField {
public:
    explicit UITextFieldTTF(std::string placeholder, float fontSize = 10);

    void setKeyboardDisplace(bool displace) { displaces_ = displace; }
    bool getKeyboardDisplace() const { return displaces_; }
    void openIME() { attach(); }
    void closeIME() { detach(); }
    bool isInTextField(const engine::Touch& touch) const { return holds(touch.start); }

    bool touchBegan(const engine::Touch&) override { return true; }
    void touchEnded(const engine::Touch&) override;

protected:
    void onAttached() override;
    void onDetached() override;

private:
    bool displaces_ = false;
    engine::Weak<engine::Node> raised_;  // the scene, while it stands higher
};

}  // namespace zav
