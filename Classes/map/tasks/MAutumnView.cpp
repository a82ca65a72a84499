#include "map/tasks/MAutumnView.h"

#include "Components/texts/floatText.h"
#include "Net/PacketIo.h"
#include "core/Feature.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kWatch = 30001, kGained = 30002, kHint = 30003;
constexpr Size kPanel{225, 236};
constexpr float kMiddle = kPanel.width / 2;
constexpr Point kWatchButton{kMiddle + 63, 20};
}  // namespace

MAutumnView::MAutumnView() : WindowFrame(kPanel, "", {.darkness = 0})
{
    useSheet("MidAutumnUI");
    put({50, 217}, createBMFontWith("参与人数:", "Fonts/contentFnt.fnt"));
    count_ = label({kPanel.width - 35, 217}, "", {.fontSize = 12, .anchor = kCentred});
    redMoon_ = put({kMiddle, 128}, make<Sprite>());
    blueMoon_ = put({kMiddle, 128}, make<Sprite>());
    label({kMiddle, 46}, text(kHint), {.color = kCreamText, .anchor = kCentred});
    button({kMiddle - 63, 20}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    button(kWatchButton, text(kWatch), [] { request(kWatchMoon).sendOnce(); },
           {.enabledIf = [this] { return mayWatch_; }, .waitsFor = kWatchMoon});

    observe<MoonWatch>(this, kMoonTold, &MAutumnView::onTold);
    observe<MoonWatch>(this, kMoonWatched, &MAutumnView::onWatched);
    observe<MoonWatch>(this, kMoonWatchersChanged, &MAutumnView::showCount);
    request(kAskMoon).send();
    observe(this, kNewDay, [] { request(kAskMoon).send(); });
}

void MAutumnView::onTold(const MoonWatch& moon)
{
    showCount(moon);
    mayWatch_ = moon.gained == 0;
    redMoon_->setFrame(getUISpriteFrame("M_red_moon"));
    if (mayWatch_) {
        blueMoon_->setFrame(getUISpriteFrame("M_blue_moon"));
        blueMoon_->stopActions();  // it fades when he has watched
        blueMoon_->setOpacity(255);
    }
    refresh();
}

void MAutumnView::onWatched(const MoonWatch& moon)
{
    showCount(moon);
    mayWatch_ = false;
    blueMoon_->run(fadeOut(0.5f));
    refresh();
    if (moon.gained > 0)
        floatText(*count_->parent(), kWatchButton, text(kGained, moon.gained),
                  {.color = kGreen, .rises = 100, .fades = false, .outline = 1});
}

void MAutumnView::showCount(const MoonWatch& moon)
{
    count_->setString(formatText("%d/%d", moon.watchers, std::max(moon.watchers, moon.wanted)));
}

}  // namespace zav
