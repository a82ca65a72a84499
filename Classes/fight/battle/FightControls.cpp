#include "fight/battle/FightControls.h"

#include "Components/pictures/ShaderSprite.h"
#include "Components/questions/Alert.h"
#include "core/config/DebugMode.h"
#include "core/config/FightTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Scheduler.h"
#include "fight/battle/Fight.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kSpeedLocked = 9007, kSkip = 9008, kSpeedNeedsVip = 12245;
constexpr int kFirstVipWhoSkips = 3;
constexpr Point kHalfStep{48.5f, 0};  // 25 points between two buttons
}  // namespace

FightControls::FightControls(int fightType, int vipLevel, bool isReplay, std::function<void()> skip)
{
    const BattleSpeedVO* allowed = FightTables::getFightSpeedByVIPLevel(uint8_t(vipLevel));
    const int highest = allowed ? allowed->speed : 1;
    const bool skips = isReplay || (highest > 1 && vipLevel >= kFirstVipWhoSkips);
    const Point middle{size().width / 2, 20}, speedAt = skips ? middle + kHalfStep : middle;

    if (!isReplay && !isInDebugMode) countdown_ = uint8_t(int(FightTables::getJumpDelayTimer(uint32_t(fightType))));
    if (skips) addSkip(middle - kHalfStep, std::move(skip));
    if (highest > 1)
        addSpeed(speedAt, highest);
    else if (isReplay || vipLevel == 0)
        addLockedSpeed(speedAt);
}

void FightControls::addSkip(Point at, std::function<void()> skip)
{
    const auto caption = [this] { return countdown_ > 0 ? formatText("%s(%d)", text(kSkip), countdown_) : text(kSkip); };
    addButton(at, "skip", caption, std::move(skip), {.enabledIf = [this] { return countdown_ == 0; }});
    if (countdown_ == 0) return;
    every(this, 1, "countdown", [this](float) {
        if (--countdown_ == 0) unschedule(this);
        refresh();
    });
}

// The battle takes the new speed with its next turn.
void FightControls::addSpeed(Point at, int highest)
{
    const auto caption = [] { return formatText("x %d", Fight::getFightSpeed()); };
    addButton(at, "speed", caption, [this, highest] {
        uint8_t& speed = PlayerDataProxy::getPlayer().fightSpeed;
        speed = speed >= highest ? 1 : speed + 1;
        refresh();
    });
}

// The toast is a child of this: the pop-ups lie under the battle.
void FightControls::addLockedSpeed(Point at)
{
    const auto caption = [] { return text(kSpeedLocked); };
    MenuItem* locked =
        addButton(at, "locked speed", caption, [this] { Alert::show(text(kSpeedNeedsVip), 3, kNewsIcon, this); });
    locked->setPictures(make<GraySprite>(getUISpriteFrame("fightSubmitBtnBg_A")));
}

MenuItem* FightControls::addButton(Point at, std::string name, Text caption, MenuItem::Tap onTap, const Usable& usable)
{
    MenuItem* item = pictureButton(at, "fightSubmitBtnBg_A", "fightSubmitBtnBg_B", std::move(onTap), usable);
    item->setName(std::move(name));
    bitmapLabel(at, std::move(caption), "torvik");
    return item;
}

}  // namespace zav
