/*
 * Lays out the ground of a full-screen window and keeps its time line running. The origin is
 * shifted so that the layout sits in the middle of the screen, whatever the size of either.
 */
#include "fight/guildboss/RFScreen.h"

#include "core/text/Util.h"
#include "core/ui/PopUpManager.h"
#include "engine/scene/Director.h"
#include "engine/ui/Layout.h"
#include "fight/guildboss/RFData.h"

namespace zav {

using namespace engine;

RFScreen::RFScreen(const std::string& layout, std::function<int()> timeText) : TouchPanel(0)
{
    setCovers(Covers::screen);
    useSheet("RFRes");
    tileScreen(*this);
    setOrigin(director().center() - layoutSize(layout).center());
    layOut(layout);
    widgetTap("btnClose", [this] { close(); });

    const auto showTime = [timeText = std::move(timeText), line = label("pnlTime", "", {.anchor = {1, 0.5f}})] {
        line->setText(timeText() ? text(timeText(), Util::getCountdownTimeStr(g_RFData.info().countdown.left(), true)) : "");
    };
    // A refresh sets the line at once; the notification then renews it each second that g_RFData
    // passes.
    keepFresh(showTime);
    observe(this, kGuildBossSecondPassed, showTime);
}

void RFScreen::close() { PopUpManager::removePopUp(this); }

}  // namespace zav
