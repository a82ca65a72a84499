#include "partner/role/UIRole.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/RewardPicture.h"
#include "Components/questions/Alert.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "engine/base/Log.h"
#include "items/bag/UIBag.h"
#include "items/bag/UIItemCompose.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/Role_Ctrl.h"
#include "partner/role/UIRolePartner.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kDismiss = 8000, kTraining = 8001, kGoldPills = 8002;
constexpr float kMiddle = Role_Ctrl::kSize.width / 2;
constexpr ArrowLook kArrow{.frame = "InheritArrow", .rotation = 90};
constexpr PressRules kItemPresses{.tapWithin = 6, .singleTapAfter = 0.3f, .liftsAfter = 0.2f, .ghostScale = 2};

Ref<Node> ghostOf(const Press& press)
{
    const auto item = ownedReward(RewardType::item, press.thing);
    const auto look = item ? rewardLook(*item) : std::nullopt;
    return look ? make<RewardPicture>(*look) : nullptr;
}
}  // namespace

UIRole::UIRole(UIRolePartner& tab) : Form(Role_Ctrl::kSize), tab_(tab)
{
    addPages();
    addButtons();
    addPresses();
}

void UIRole::addPages()
{
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList()) ids_.push_back(partner->id);
    const auto makePage = [this](int page) -> Ref<Node> {
        const PlayerPartner* partner = g_PartnerSystem.getPartner(ids_[size_t(page)]);
        if (!partner || !partner->config()) return make<Node>();  // an update has taken his row away
        return make<Role_Ctrl>(*partner);
    };
    const PageRules rules{.first = pageOf(g_PartnerSystem.shownPartnerId)};
    strip_ = put({0, 0}, make<PagedStrip>(Role_Ctrl::kSize, int(ids_.size()), makePage, rules));
    strip_->onPage([this](int page) {
        tab_.onPageTurned(ids_[size_t(page)]);
        refresh();
    });
    put({kMiddle - 38, 252}, strip_->arrow(PagedStrip::back, kArrow));
    put({kMiddle + 38, 252}, strip_->arrow(PagedStrip::forth, kArrow));
    put({kMiddle, 7}, strip_->dots());
}

void UIRole::addButtons()
{
    const auto addButton = [this](float x, int caption, std::function<void()> onTap) {
        UIButton3* added = button({x, 31}, text(caption), std::move(onTap));
        added->setSize({61, 25});
        return added;
    };
    showIf(addButton(kMiddle - 64, kDismiss, [this] { askToDismiss(); }),
           [] { return g_PartnerSystem.shownPartnerId != g_PartnerSystem.mainRoleId(); });
    training_ = addButton(kMiddle, kTraining, [this] { tab_.SetRightPartUI(eRoleUIRight::training); });
    training_->setVisible(PlayerDataProxy::isModuleOpen(kTrainingModule));
    goldPills_ = addButton(kMiddle + 64, kGoldPills, [this] { tab_.SetRightPartUI(eRoleUIRight::goldPills); });
    goldPills_->setVisible(PlayerDataProxy::isModuleOpen(kGoldPillModule));
}

void UIRole::PlayModuleOpenEffect() const
{
    if (PlayerDataProxy::isModuleOpenEffectPlay(kTrainingModule))
        GameGuideController::showMaskBgLayer(*training_);
    else if (PlayerDataProxy::isModuleOpenEffectPlay(kGoldPillModule))
        GameGuideController::showMaskBgLayer(*goldPills_);
}

void UIRole::addPresses()
{
    const auto itemAt = [this](Point at) {
        const Player_Item* item = page() ? page()->wornAt(at) : nullptr;
        return item ? std::optional(item->uid) : std::nullopt;
    };
    worn_ = add(make<PressRecogniser>(kItemPresses, PressHandlers{
                                                        .thingAt = itemAt,
                                                        .onTap = [this](const Press& press) { OnClick(press); },
                                                        .onDoubleTap = [this](const Press& press) { OnDBLClick(press); },
                                                        .ghost = ghostOf,
                                                        .onDrop = [this](const Press& press) { onDrop(press); },
                                                    }));
    observe(worn_, kItemsChanged, [this] { worn_->recheck(); });

    if (!PlayerDataProxy::isModuleOpen(kPropertiesModule)) return;
    const auto figureAt = [this](Point at) {
        return page() && page()->isFigureAt(at) ? std::optional<uint64_t>(0) : std::nullopt;
    };
    add(make<PressRecogniser>(PressRules{.tapWithin = kItemPresses.tapWithin},
                              PressHandlers{.thingAt = figureAt, .onTap = [this](const Press&) { ViewProperty(); }}));
}

// --- pages

int UIRole::pageOf(uint32_t id) const
{
    const auto at = std::ranges::find(ids_, id);
    return at == ids_.end() ? 0 : int(at - ids_.begin());
}

Role_Ctrl* UIRole::page() const { return strip_->made<Role_Ctrl>(strip_->page()); }

void UIRole::SetCurPartner(uint32_t id) { strip_->showPage(pageOf(id)); }

// --- what he wears

void UIRole::OnClick(const Press& press)
{
    const Player_Item* item = page() ? page()->wornAt(press.start) : nullptr;
    if (!item || item->uid != press.thing) return;  // the page has turned while the tap waited
    if (const Player_Item* recipe = page()->recipeAt(press.start))
        return UIItemCompose::open(recipe->uid, {item->uid, g_PartnerSystem.shownPartnerId});
    auto card = make<UIItemTips>(*item, eTipsOpenWindow::worn, press.at);
    card->leaveOpen(*worn_);
    tab_.showTip(card);
}

void UIRole::OnDBLClick(const Press& press)
{
    tab_.HideTips();
    g_ItemsManager.CmdEquipOff(press.thing, g_PartnerSystem.shownPartnerId);
}

void UIRole::onDrop(const Press& press)
{
    if (UIBag* bag = UIBag::live()) bag->OnDragEquipToBag(g_PartnerSystem.shownPartnerId, press.thing, press.at);
}

void UIRole::OnDragEquipToRole(uint64_t uid, Point at)
{
    const Player_Item* item = g_ItemsManager.getItemByUId(uid);
    if (!item) return log("找不到物品指针, uid=%llu", static_cast<unsigned long long>(uid));
    const std::optional<int> slot = page() ? page()->bodySlotAt(at) : std::nullopt;
    if (!slot) return;
    if (!item->tpl() || !item->tpl()->isEquipment()) return log("不是装备不能穿到身上");
    g_ItemsManager.CmdEquipOn(uid, *slot, g_PartnerSystem.shownPartnerId);
}

// --- the rest of him

void UIRole::ViewProperty()
{
    g_PartnerSystem.CmdAskPartnerProperty(g_PartnerSystem.shownPartnerId);
    tab_.SetRightPartUI(eRoleUIRight::properties);
}

void UIRole::askToDismiss()
{
    tab_.HideTips();
    if (const PlayerPartner* partner = g_PartnerSystem.getPartner(g_PartnerSystem.shownPartnerId))
        Alert::show3(AlertGoldType::dismissPartner, {partner->id, partner->name()});
}

}  // namespace zav
