#pragma once
// The small boxes in the middle of the screen. Everything behind them waits. Alert opens them.
#include "Components/windows/WindowFrame.h"
#include "core/ui/Aside.h"

#include <functional>
#include <string>

namespace zav {

// Their frame: a panel, and buttons that get their touches through the box.
class TipWindow : public WindowFrame, public Aside {
public:
    // A call comes in: that is no answer.
    void touchCancelled(const engine::Touch&) override;

protected:
    explicit TipWindow(engine::Size panel);
    // Places count from the middle of the screen.
    UIButton3* addButton(int captionId, ButtonStyle style, engine::Point at, UIButton3::Tap onTap);
    void addMessage(const std::string& message, const UIButton3* above);

    const engine::Point centre_;
};

// Tells something. OK closes it, then posts kTipSubmitted with the box.
class SubmitTipWindow : public TipWindow {
public:
    SubmitTipWindow(engine::Size panel, const std::string& message);
};

// Asks something. OK posts this with the box, then closes it. Several may listen: each looks at the key.
inline constexpr std::string_view kQuestionAnswered = " NOTE_ALERT_WINDOW_SUBMIT";
inline constexpr std::string_view kTipSubmitted = " NOTE_TIP_WINDOW_SUBMIT";  // the value is the tip
class SubmitTipWindow2 : public TipWindow {
public:
    SubmitTipWindow2(engine::Size panel, const std::string& message, std::string key);
    const std::string key;
};

// What something costs, in one sentence. OK does it, then closes the box.
class CostGoldWindow : public TipWindow {
public:
    CostGoldWindow(const std::string& question, std::function<void()> onOk);
};

}  // namespace zav
