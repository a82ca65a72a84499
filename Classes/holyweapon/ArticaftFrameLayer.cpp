#include "holyweapon/ArticaftFrameLayer.h"

#include "Components/buttons/UIButton2.h"
#include "holyweapon/gems/GamstoneBag.h"
#include "holyweapon/gems/GamstoneCompose.h"
#include "holyweapon/holyweapon.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/weapons/ArticaftBag.h"
#include "holyweapon/weapons/ArticaftRoles.h"
#include "holyweapon/weapons/ArticaftTipsShow.h"
#include "map/guide/GameGuideController.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kWeapons = 5051, kGems = 5067, kGemShop = 5068;
constexpr int kGuideText = 20;
const Rect kLeft{18, 33, 206, 237}, kRight{231, 33, 231, 237};
constexpr Point kSwitches{240, 19};
}  // namespace

ArticaftFrameLayer::ArticaftFrameLayer()
{
    useSheet("articaftRes");
    box({10, 3, 460, 272}, "bgPanel_A");
    box(kLeft, "bgPanel_A");
    box(kRight, "bgPanel_A");
    const float quarter = picture(kSwitches, "button_bg")->size().width / 4;
    addSwitch(kSwitches - Point{quarter - 1, 0}, kWeapons, ArticaftLayerType::weapons);
    addSwitch(kSwitches + Point{quarter - 1, 0}, kGems, ArticaftLayerType::gems);
    button({420, kSwitches.y}, text(kGemShop), openGemShop);
    panels_ = put({0, 0}, make<Node>());

    observe(this, kGemsListed, [this] {
        if (view_ == ArticaftLayerType::gems && panels_->children().empty()) showGems();
    });
    if (std::exchange(isNeedGuide, false)) GameGuideController::showHalfRoleView(getGuideDes(kGuideText), true);
}

// That of the view that shows is disabled, and looks pressed.
void ArticaftFrameLayer::addSwitch(Point at, int caption, ArticaftLayerType view)
{
    const auto look = [](std::string_view frame) { return make<Sprite>(getUISpriteFrame(frame)); };
    auto* key =
        put(at, make<UIButton2>(look("button_right"), look("button_left"), look("button_left"), [=, this] { update(view); }));
    key->setAnchor(kCentred);
    key->SetText(text(caption));
    keepFresh([=, this] { key->item().setEnabled(view != view_); });
}

void ArticaftFrameLayer::SetCurPartner(uint32_t)
{
    g_ArticaftData.askForMissingWeapons();
    update(ArticaftLayerType::weapons);
}

void ArticaftFrameLayer::update(ArticaftLayerType view)
{
    view_ = view;
    refresh();
    panels_->removeAll();
    if (view == ArticaftLayerType::weapons)
        showWeapons();
    else
        showGems();
}

void ArticaftFrameLayer::showWeapons()
{
    if (!g_ArticaftData.slotsAsked) g_ArticaftData.CmdAskRoleEquippingHW();
    auto* roles = panels_->add(make<ArticaftRoles>(), kLeft.origin);
    const auto wear = [roles](uint64_t uid, Point at) { roles->OnDragEquipToRole(uid, at); };
    roles_ = roles;
    bag_ = panels_->add(make<ArticaftBag>(ArticaftBag::Use{.onTap = ArticaftTipsShow::open, .onDrop = wear}), kRight.origin);
}

void ArticaftFrameLayer::showGems()
{
    if (!g_ArticaftData.gemListLoaded) return g_ArticaftData.CmdAskStoneList();
    auto* compose = panels_->add(make<GamstoneCompose>(), kLeft.origin);
    const auto choose = [compose](const ElementStone& stack, Point at) { compose->takeDrop(stack, at); };
    panels_->add(make<GamstoneBag>(ArticaftLayerType::gems, eGemBagParent::weaponWindows, choose), kRight.origin);
}

// --- the tutorial

void ArticaftFrameLayer::OnAddToParent()
{
    if (bag_ && isTutorialDue()) GameGuideController::showMaskBgLayer(bag_->gameGuide(false));
}

void ArticaftFrameLayer::PlayModuleOpenEffect()
{
    if (bag_ && roles_) GameGuideController::showCarrying(bag_->gameGuide(true), roles_->firstSlot());
}

}  // namespace zav
