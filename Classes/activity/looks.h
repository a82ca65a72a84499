#pragma once
// What the windows of recharge and events share in how they look.
#include "Components/windows/Form.h"

namespace zav {

inline constexpr int kClaim = 2057, kClaimed = 2058, kGoRecharge = 12344;  // captions of their buttons
inline constexpr engine::Point kCentred{0.5f, 0.5f};

// Black on paper, with a light shade.
ShaderLabelFX* inkLabel(Form& form, Form::Place place, const std::string& text, TextLook look = {});

// What was claimed rises over a button: the later ones from lower down, and more slowly.
void floatRewards(engine::Node& parent, engine::Point button, const std::vector<std::string>& texts);

// A tip that the next touch removes, wherever it lands; that touch goes on to what lies there.
class PassingTip : public Form {
public:
    bool touchBegan(const engine::Touch&) override;

protected:
    PassingTip();
    void addRule(float y);  // across it
    void addBackground();   // once it has its size
};

}  // namespace zav
