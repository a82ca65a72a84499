#include "sidegame/sealdemon/GolemReward.h"

#include "core/config/ConfigData.h"
#include "core/text/commonTexts.h"
#include "engine/base/Scheduler.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kSealed = 1163, kNoReward = 12376, kClosesIn = 12377;
constexpr Size kPanel{200, 70};
}  // namespace

GolemReward::GolemReward(bool isRewarded) : WindowFrame(kPanel, "", {.panel = "tipPanelBg", .darkness = 0})
{
    const Point middle{kPanel.width / 2, 33};
    put({middle.x, 55}, createBMFontWith("封魔成功", "Fonts/contentFnt.fnt"));
    if (isRewarded) {
        label(middle + Point{16, 0}, text(kSealed), {.anchor = {1, 0.5f}});
        label(middle + Point{16, 0}, text(kFameAmount, ConfigData::configGolemVO.reward), {.color = kGreenText});
    } else {
        label(middle, text(kNoReward), kCentredText);
    }
    label({kPanel.width - 14, 14}, [this] { return text(kClosesIn, secondsLeft_); }, {.color = kSandText, .anchor = {1, 0.5f}});
    every(this, 1, "countdown", [this](float) { removePop(); });
}

void GolemReward::removePop()
{
    if (secondsLeft_ == 0) return close();
    --secondsLeft_;
    refresh();
}

bool GolemReward::touchBegan(const Touch&)
{
    close();
    return true;
}

}  // namespace zav
