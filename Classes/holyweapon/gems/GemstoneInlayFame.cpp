#include "holyweapon/gems/GemstoneInlayFame.h"

#include "core/text/commonTexts.h"
#include "holyweapon/ArticaftFrameLayer.h"
#include "holyweapon/gems/GamstoneBag.h"
#include "holyweapon/gems/GemstoneInlay.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/weaponTexts.h"
#include "map/guide/GameGuideController.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTitle = 8136;
const Rect kLeft{15, 41, 206, 237}, kRight{233, 41, 231, 237};
}  // namespace

GemstoneInlayFame::GemstoneInlayFame(uint64_t uid) : LiveWindow(Size{479, 319}, text(kTitle)), uid_(uid)
{
    box(kLeft, "bgPanel_A");
    box(kRight, "bgPanel_A");
    helpButton({panel_.width - 25, 295}, [] { showHelp(HelpText::weapon); });
    back_ = button({panel_.width / 2, 22}, text(kBackCaption), [this] { backCallBack(); });
    weapon_ = put(kLeft.origin, make<GemstoneInlay>(uid, kRight.left() - kLeft.left()));
    bag_ = put(kRight.origin, make<GamstoneBag>(ArticaftLayerType::inlay, eGemBagParent::weaponWindows,
                                                [this](const ElementStone& stack, Point at) { inlay(stack, at); }));
}

void GemstoneInlayFame::open(uint64_t uid)
{
    if (live()) return;
    auto window = make<GemstoneInlayFame>(uid);
    PopUpManager::addPopUp(window, false, nullptr, [shown = window.get()] { shown->PlayModuleOpenEffect(); });
}

void GemstoneInlayFame::inlay(const ElementStone& stack, Point at)
{
    const auto hole = weapon_->holeInLineWith(at);
    if (!hole || (isGuided() && hole != 0)) return;
    g_ArticaftData.CmdHwInlayStone(uid_, stack.uid, *hole);
    if (isTutorialDue()) GameGuideController::showMaskBgLayerEx(*back_, Rect());
}

void GemstoneInlayFame::PlayModuleOpenEffect()
{
    if (isTutorialDue() && weapon_->firstHole()) GameGuideController::showCarrying(bag_->firstCell(), *weapon_->firstHole());
}

void GemstoneInlayFame::backCallBack()
{
    close();
    if (auto* frame = ArticaftFrameLayer::live(); frame && isTutorialDue()) frame->PlayModuleOpenEffect();
}

}  // namespace zav
