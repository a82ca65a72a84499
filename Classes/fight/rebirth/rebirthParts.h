#pragma once
// What the windows of the rebirth copies have in common.
#include "Components/windows/WindowFrame.h"
#include "core/data/Throttle.h"
#include "fight/rebirth/RebirthDataProxy.h"

namespace zav {

inline constexpr const char* kRebirthSheet = "Rebirth_UI";

inline constexpr int kTapPause = 500;  // milliseconds: after a tap that counted, the buttons of its window rest

// A pop-up of the size of its layout, over the main window.
class RebirthPage : public WindowFrame {
protected:
    explicit RebirthPage(const std::string& layout);

    void addButtons(int backText, UIButton3::Tap onBack, int goText, UIButton3::Tap onGo, const ButtonLook& goLook);
    void showBonus(std::string_view label, const RBuffInfo& bonus);  // keeps it up to date: the bonus must outlive the page
};

}  // namespace zav
