#include "fight/boss/waitingViews.h"

#include "Components/pictures/DrawnShapes.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "engine/scene/Director.h"
#include "fight/boss/BossFightController.h"

#include <optional>

namespace zav {

using namespace engine;

namespace {

constexpr int kWaiting = 4007, kThenFightOn = 4008, kRebirth = 4009, kRevival = 4010, kCosts = 4011, kAboutRebirth = 4012,
              kAboutRevival = 4013, kNeedsVip = 4014, kUsedUp = 4019, kNoRebirthsLeft = 4020;
constexpr Size kPanel{192, 100};

const BossWorldInfo& info() { return g_bossFightController.getBossInfo(); }
const BossConfigInfo& prices() { return g_bossFightController.bossConfigInfo; }

bool hasVipForRebirth() { return hero().vipLevel >= prices().cycleopviplevel; }

// Each one costs more than the last.
std::optional<uint16_t> rebirthPrice()
{
    const int count = int(prices().cycleusegold.size()), use = count + 1 - info().circleCount;
    if (use < 1 || use > count) return std::nullopt;
    return prices().cycleusegold.at(uint8_t(use));
}

std::string rebirthTerms()
{
    if (!hasVipForRebirth()) return text(kNeedsVip, prices().cycleopviplevel);
    return rebirthPrice() ? text(kCosts, *rebirthPrice()) : text(kUsedUp);
}

void buyRebirth()
{
    if (!hasVipForRebirth()) return Alert::show(rebirthTerms(), 3, kWarningIcon);
    if (!rebirthPrice()) return Alert::show(text(kNoRebirthsLeft), 3, kWarningIcon);
    spendGold(AlertGoldType::bossRebirth, {*rebirthPrice()});
}

void buyRevival() { spendGold(AlertGoldType::bossRevive, {prices().reviveusegold, kBossRevivalCooldown}); }

void follow(Form& view, Deadline BossWorldInfo::*wait)
{
    observe(&view, kBossChanged, [&view, wait] { (info().*wait).isOver() ? view.removeSelf() : view.refresh(); });
}

}  // namespace

LeftTimeCountDownView::LeftTimeCountDownView()
{
    picture(size().center(), "mapChangeIcon");
    bitmapLabel(
        size().center(), [] { return Util::getCountdownTimeStr(info().leftTime.left(), false); }, "copyNumFont");
    follow(*this, &BossWorldInfo::leftTime);
}

FightResultTip::FightResultTip() : LiveWindow(0, Claims::ownRect)
{
    useSheet("bossAssets");
    setSize(kPanel);
    setPosition(director().center() - kPanel.center());
    box({{}, kPanel}, "bossFightTipBg")->setOpacity(200);
    put({10, 80}, make<Line>(1, 175, kWhite));
    label({12, 89}, [] { return text(kWaiting, info().rebornTime.left()); }, {.fontSize = 12});
    label({180, 89}, text(kThenFightOn), {.color = kCreamText, .fontSize = 12, .anchor = {1, 0.5f}});

    rebirth_ = addOffer(51, kRebirth, rebirthTerms(), kAboutRebirth, buyRebirth);
    rebirth_->setEnabled(hasVipForRebirth() && rebirthPrice());
    addOffer(141, kRevival, text(kCosts, prices().reviveusegold), kAboutRevival, buyRevival);
    follow(*this, &BossWorldInfo::rebornTime);
}

UIButton3* FightResultTip::addOffer(float x, int caption, const std::string& terms, int description, UIButton3::Tap onTap)
{
    label({x, 39}, terms, {.color = kYellowText, .anchor = kCentred});
    label({x, 30}, text(description), {.color = kCreamText, .fontSize = 8, .anchor = {0.5f, 1}})
        ->setStringSize({75, 0}, Align::center);
    return put({x, 62}, make<UIMyNormalButton3>(text(caption), ButtonStyle::strong, std::move(onTap)));
}

// A tap on the grey button tells why it is grey.
void FightResultTip::touchEnded(const Touch& touch)
{
    if (!rebirth_->isEnabled() && rebirth_->holds(touch.position)) buyRebirth();
}

}  // namespace zav
