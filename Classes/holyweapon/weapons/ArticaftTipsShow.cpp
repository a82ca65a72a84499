#include "holyweapon/weapons/ArticaftTipsShow.h"

#include "Components/questions/Alert.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/gems/GemstoneInlayFame.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/washing/XilianLayer.h"
#include "holyweapon/weaponTexts.h"
#include "holyweapon/weapons/ArticaftUpgradeLayer.h"
#include "holyweapon/weapons/ElementLines.h"
#include "holyweapon/weapons/WeaponHeader.h"
#include "holyweapon/weapons/weaponPictures.h"
#include "map/guide/GameGuideController.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kUpgrade = 4068, kInlay = 4069, kWashing = 4070, kWashingOpensAt = 1186;
constexpr Point kHeader{11.5f, 196};
}  // namespace

ArticaftTipsShow::ArticaftTipsShow(uint64_t uid) : LiveWindow(Size{219, 260}), uid_(uid)
{
    useSheet("articaftRes");
    box({6, 46, 207, 204}, "bgPanel_A");
    addButtons();
    if (g_ArticaftData.GetHW(uid)) getIconDetailInfo();
}

void ArticaftTipsShow::open(uint64_t uid)
{
    if (live()) return;
    auto tip = make<ArticaftTipsShow>(uid);
    PopUpManager::addPopUp(tip, false, nullptr, [shown = tip.get()] { shown->gameGuide(); });
}

void ArticaftTipsShow::getIconDetailInfo()
{
    put(kHeader, make<WeaponHeader>(uid_, nullptr, "%s  %d"));
    put({kHeader.x, 54}, make<ElementLines>(uid_));
    helpButton(kHeader + WeaponHeader::kHelp, [] { showHelp(HelpText::weapon); });
    addLock(
        *this, kHeader + WeaponHeader::kLock, "lock", [this] { return showsLock_; }, [this] { lock_Click(); });
    showStoredLock();
    observe(this, kWeaponsChanged, [this] { showStoredLock(); });
}

void ArticaftTipsShow::addButtons()
{
    const auto addButton = [this](int place, int caption, ButtonStyle style, UIButton3::Tap onTap) {
        auto* made = button({33.5f + 50.5f * float(place), 25}, text(caption), std::move(onTap), {.style = style});
        made->setSize({49, made->size().height});
        return made;
    };
    addButton(0, kBackCaption, ButtonStyle::quit, [this] { close(); });
    addButton(1, kUpgrade, ButtonStyle::strong, [this] { btnUpdate_Callback(); });
    inlayButton_ = addButton(2, kInlay, ButtonStyle::strong, [this] { btnBed_Callback(); });
    addButton(3, kWashing, ButtonStyle::strong, [this] { btnXilian_Callback(); });
}

// --- the lock

void ArticaftTipsShow::showStoredLock()
{
    const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid_);
    showsLock_ = weapon && weapon->locked;
    refresh();
}

void ArticaftTipsShow::lock_Click()
{
    showsLock_ = !showsLock_;
    refresh();
    g_ArticaftData.CmdHWLockInfo(uid_, showsLock_);
}

// --- on to the other windows

void ArticaftTipsShow::btnUpdate_Callback()
{
    g_ArticaftData.askForMissingWeapons();
    PopUpManager::addPopUp(make<ArticaftUpgradeLayer>(uid_));
    close();
}

void ArticaftTipsShow::btnBed_Callback()
{
    endGuidedStep();
    const auto goOn = [this] {
        if (live() != this) return;
        GemstoneInlayFame::open(uid_);
        close();
    };
    if (g_ArticaftData.gemListLoaded) return goOn();
    observe(this, kGemsListed, goOn);
    g_ArticaftData.CmdAskStoneList();
}

void ArticaftTipsShow::btnXilian_Callback()
{
    const uint32_t opensAt = g_HolyTemplateMgr.refineOpenLevel;
    if (hero().level < opensAt) return Alert::show(text(kWashingOpensAt, opensAt));
    XilianLayer::openOnce(uid_);
    close();
}

void ArticaftTipsShow::gameGuide()
{
    if (isTutorialDue()) GameGuideController::showMaskBgLayer(*inlayButton_);
}

}  // namespace zav
