#include "map/guide/GuideUI.h"

#include "core/Feature.h"
#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "engine/base/Scheduler.h"
#include "mainui/mainui.h"
#include "map/guide/BackPlane.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideLayer.h"
#include "map/guide/MenuCopy.h"
#include "map/guide/Tutorial.h"

#include <algorithm>

namespace zav {

using namespace engine;

struct ModuleTarget {
    std::vector<int> modules;
    MainButton button;
    bool isNewButton = true;
};

namespace {

const ModuleTarget kTargets[] = {
    {{1}, MainButton::strengthen},
    {{2}, MainButton::uniqueSkill},
    {{3}, MainButton::formation},
    {{4}, MainButton::worldMap},
    {{6}, MainButton::esoteric},
    {{7}, MainButton::practice},
    {{12}, MainButton::marks},
    {{15}, MainButton::helper},
    {{17}, MainButton::forbiddenArt},
    {{21}, MainButton::friends},
    {{25}, MainButton::guild},
    {{33}, MainButton::holyWeapon},
    {{5, 13, 14, 28}, MainButton::role, false},
    {{8, 9, 10, 11, 16, 18, 19, 20, 23, 24, 26, 27, 29, 30, 31, 32}, MainButton::helper, false},
};
constexpr int kInsistent[] = {1, 2, 3, 5, 6, 14, 15, 29};  // the player has to tap the icon
constexpr int kGuidedOnAnyVisit[] = {17, 21, 25, 26, 27};  // and not only on one through the icon
constexpr int kLeadingNowhere[] = {11, 18};

constexpr int kAboutHelper = 7;  // of the guide's texts
constexpr float kFlightSeconds = 1, kSparkleSeconds = 1.3f, kSilentSeconds = 7;
constexpr float kMiddle = 236;  // of the guide's paper

template <class Modules>
bool isAmong(int module, const Modules& modules)
{
    return std::ranges::count(modules, module) > 0;
}

const ModuleTarget* targetOf(int module)
{
    const auto found = std::ranges::find_if(kTargets, [=](const ModuleTarget& row) { return isAmong(module, row.modules); });
    return found == std::end(kTargets) ? nullptr : found;
}

}  // namespace

void GuideUI::moduleOpenHandler(int module)
{
    GuideLayer* layer = GuideLayer::live();
    if (!layer) return;
    startPlayNoviceBootstrap();
    GameGuideController::showMaskBgLayer(Rect());
    layer->getGuideUILayer().removeAll();
    layer->getGuideUILayer().add(make<GuideUI>(module));
}

// --- the announcement

GuideUI::GuideUI(int module)
    : module_(module), target_(targetOf(module)), panel_(add(make<BackPlane>(), size().center() - BackPlane::kSize.center()))
{
    takeTouches(kNewModulePriority);
    rest();
    const ModuleOpen* record = RuleTables::getIconName(uint8_t(module));
    if (target_ && record && !record->resource.empty())
        announce(*record);
    else
        after(this, kSilentSeconds, "leave", [this] { dismiss(); });
}

void GuideUI::announce(const ModuleOpen& record)
{
    panel_->put({kMiddle, 150}, createBMFontWith("恭喜你开启新功能", "Fonts/contentFnt_1.fnt"));
    ShaderLabelFX* words = panel_->label({kMiddle, 62}, record.describe, {BackPlane::kInk, 12, {0.5f, 1}, 170});
    words->setAlign(Align::center);
    words->setShadow(false);

    auto icon =
        make<MenuItem>(make<Sprite>(getUISpriteFrame(record.resource)), nullptr, nullptr, [this] { sysNoticeCallBack(); });
    icon->setName("new module");
    icon_ = add(make<Menu>(Menu::Items{}, kNewModulePriority), {0, 0}, 1)->add(icon, panel_->position() + Point{kMiddle, 102});
    if (isAmong(module_, kGuidedOnAnyVisit)) startNewModule(module_);
}

// --- touches

bool GuideUI::touchBegan(const Touch&)
{
    if (rests()) return true;
    if (!icon_ || module_ == kVigourModule || module_ == kSweepModule || stage_ == Stage::landed)
        dismiss();
    else if (stage_ == Stage::announced)
        StartMove();
    return true;
}

void GuideUI::sysNoticeCallBack()
{
    if (module_ == kSweepModule) return dismiss();
    if (stage_ == Stage::announced) return StartMove();
    if (stage_ == Stage::flying) return;
    leave();
    openModule();
}

// --- the flight

void GuideUI::StartMove()
{
    stage_ = Stage::flying;
    panel_->removeSelf();
    auto* menu = add(make<MenuCopy>(target_->button, target_->isNewButton), 2);  // the icon lands under its button
    icon_->run(moveTo(kFlightSeconds, menu->targetPlace()));
    icon_->run(
        sequence(fadeOut(kFlightSeconds), target_->isNewButton ? fadeIn(0.4f) : delay(0), call([this] { PlayFinished(); })));
    every(this, kSparkleSeconds, "sparkle", [this, menu](float) { sparkle(*menu); });
    if (isAmong(module_, kInsistent)) ignoreTouches();
    if (module_ == kHelperModule) setAchievementPos();
}

void GuideUI::sparkle(MenuCopy& menu) const
{
    menu.sparkle();
    if (module_ == kHelperModule && GuideLayer::live()->getUILayer().children().empty())
        GameGuideController::showHalfRoleView(getGuideDes(kAboutHelper), true);
}

void GuideUI::PlayFinished()
{
    stage_ = Stage::landed;
    if (isAmong(module_, kInsistent)) return;
    GameGuideController::removeMaskBgLayer();
    PlayerDataProxy::resetModuleOpenEffect(module_);
}

// --- the end

void GuideUI::leave()
{
    removeSelf();
    GameGuideController::removeMaskBgLayer();
    finishPlayNoviceBootstrap();
}

void GuideUI::dismiss()
{
    leave();
    PlayerDataProxy::resetModuleOpenEffect(module_);
}

void GuideUI::postpone()
{
    leave();
    if (PlayerDataProxy::isModuleOpenEffectPlay(module_)) PlayerDataProxy::postponeModule(module_);
}

void GuideUI::openModule() const
{
    if (isAmong(module_, kLeadingNowhere)) return;
    if (!isAmong(module_, kGuidedOnAnyVisit)) startNewModule(module_);
    if (target_->button == MainButton::helper)
        openDoor(Door::helperHub, uint32_t(module_ == kHelperModule ? kGoldTouchModule : module_));
    else
        pressMainButton(target_->button);
    if (module_ == kUniqueSkillModule || module_ == kHelperModule) PlayerDataProxy::resetModuleOpenEffect(module_);
    if (Tutorial* tutorial = Tutorial::live()) tutorial->onModuleVisited();
}

}  // namespace zav
