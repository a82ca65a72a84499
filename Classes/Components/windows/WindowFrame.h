#pragma once
// The frame of panels that are no full-screen windows: it darkens what lies behind, and nothing there takes a touch, whatever
// its priority. It refreshes whenever his level or VIP level changes. Places count from the panel's lower left corner.
//
//     DonateWindow::DonateWindow() : WindowFrame({320, 200}, text(kDonate))
//     {
//         label({24, 140}, [] { return text(kFunds, g_FamilyData.funds()); });
//         button({160, 32}, text(kClose), [this] { close(); }, {.style = ButtonStyle::quit});
//         refreshOn(kGuildChanged);
//     }
#include "Components/windows/TouchPanel.h"

namespace zav {

struct FrameLook {
    std::string_view panel = "bgPanel_B1";
    int darkness = 100;           // of 255
    int priority = 0;             // only for one that covers nothing
    std::string_view sheet = {};  // that it uses, when the panel's picture lies in it
    engine::Point offset = {};    // from the middle of the screen
    std::string_view titleFont = "torvik";
};

class WindowFrame : public TouchPanel {
public:
    explicit WindowFrame(engine::Size panel, const std::string& title = "", const FrameLook& look = {});

    virtual void close();

protected:
    const engine::Size panel_;
};

}  // namespace zav
