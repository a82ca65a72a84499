#include "items/bag/UIBag.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/SpritePlayAnimate.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "items/bag/ItemCell.h"
#include "items/bag/UIGiftOpenResult.h"
#include "items/bag/UIItemCompose.h"
#include "items/bag/giftCheck.h"
#include "items/items.h"
#include "items/shops/ShopTemplateMgr.h"
#include "mainui/mainui.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/UIRole.h"
#include "partner/role/UIRolePartner.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kShop = 2103, kSort = 2104;
constexpr int kColumns = 5, kPerPage = 20;
constexpr float kSlot = 41;
const Rect kPages{10, 70, 245, 195};
constexpr PressRules kPresses{.singleTapAfter = 0.25f, .liftsAfter = 0.2f, .ghostScale = 2};

// Its lower left corner, on its page.
Point placeOf(int position)
{
    const int slot = position % kPerPage;
    return {10 + float(slot % kColumns) * (kSlot + 5), 144 - float(slot / kColumns) * (kSlot + 5)};
}

Point middleOf(int position) { return placeOf(position) + Point{kSlot, kSlot} * 0.5f; }

// What a slot shows: not an item without a row.
const Player_Item* shownAt(int position)
{
    const Player_Item* item = g_ItemsManager.getBagItemByPos(position);
    return item && item->tpl() ? item : nullptr;
}

// What was pressed may be gone when the press ends.
const Player_Item* stillInBag(const Press& press)
{
    const Player_Item* item = g_ItemsManager.getItemByUId(press.thing);
    return item && item->isInBag() && item->tpl() ? item : nullptr;
}

bool isGiftToOpen(const Player_Item* item)
{
    return item && item->is(ITEM_TYPE::gift) && item->tpl()->needlevel <= hero().level && CanOpenGiftItem(*item->tpl()) == 0;
}

Ref<Node> pictureOf(const Player_Item* item)
{
    if (!item) return nullptr;
    return make<RewardPicture>(RewardLook{.icon = item->tpl()->iconid});
}

void goShopping()
{
    openItemShop(g_ShopTemplateMgr.penstoreid);
    if (UIRoleWindow* window = UIRoleWindow::live()) window->close();
}

}  // namespace

UIBag::UIBag(SellItem sell) : LiveWindow(Size{270, 280}), sell_(std::move(sell))
{
    if (!sell_) {
        box({10, 45, 245, 220}, "UIAreaBk");
        button({71, 30}, text(kShop), goShopping);
    }
    button({sell_ ? 135.f : 194.f, 30}, text(kSort), [] { g_ItemsManager.CmdSortBagItem(); });
    const auto page = [this](int number) { return makePage(number); };
    strip_ = put(kPages.origin,
                 make<PagedStrip>(kPages.size, PlayerItemsManager::kCapacity / kPerPage, page, PageRules{m_cur_bagpage}));
    strip_->onPage([this](int number) {
        m_cur_bagpage = number;
        HideTipsView();
    });
    addDots();
    addPresses();

    keepFresh([this] {
        HideTipsView();
        presses_->recheck();
        pointAtFirstGift();
    });
    refreshOn(kItemsChanged);
    observe(this, kTeamChanged, [this] { presses_->cancel(); });  // what he carries was meant for the partner before
    observe<int>(this, kItemPutInBag, &UIBag::ShowBagPageByPos);
    observe<ItemUse>(this, kItemUsed, &UIBag::onItemUsed);
    after(this, 0.4f, "guide", [this] {
        if (pulse_) guideTo({*pulse_.get(), {50, 50}});
    });
}

// --- pages

Ref<Node> UIBag::makePage(int page)
{
    auto slots = make<Node>();
    for (int position = page * kPerPage; position < (page + 1) * kPerPage; ++position) {
        keepFresh([position, cell = slots->add(make<ItemCell>(position), placeOf(position))] {
            const Player_Item* item = g_ItemsManager.getBagItemByPos(position);
            if (item && !item->tpl()) log("找不到物品配置信息  -- Id: %llu", static_cast<unsigned long long>(item->uid));
            item ? cell->show(item->id, item->count, item->uid) : cell->show(0);
        });
    }
    return slots;
}

void UIBag::addDots()
{
    const auto dotAt = [dots = put({132.5f, 60}, strip_->dots())](Point at) -> std::optional<uint64_t> {
        for (size_t page = 0; page < dots->children().size(); ++page)
            if (isHit(*dots->children()[page], at)) return page;
        return {};
    };
    const auto show = [this](const Press& press) { strip_->showPage(int(press.thing)); };
    add(make<PressRecogniser>(PressRules{}, PressHandlers{.thingAt = dotAt, .onTap = show}));
}

void UIBag::ShowBagPageByPos(int position) { strip_->showPage(position / kPerPage); }

std::optional<int> UIBag::positionAt(Point at) const { return ItemCell::keyAt(*strip_, at); }

// --- the finger

void UIBag::addPresses()
{
    const auto itemAt = [this](Point at) -> std::optional<uint64_t> {
        const Player_Item* item = shownAt(positionAt(at).value_or(-1));
        if (!item) return {};
        return item->uid;
    };
    const auto lift = [this](const Press& press) {
        HideTipsView();
        return pictureOf(stillInBag(press));
    };
    presses_ =
        add(make<PressRecogniser>(kPresses, PressHandlers{.thingAt = itemAt,
                                                          .isThere = stillInBag,
                                                          .onTap = [this](const Press& press) { onTap(press); },
                                                          .onDoubleTap = [this](const Press& press) { onDoubleTap(press); },
                                                          .ghost = lift,
                                                          .onDrop = [this](const Press& press) { onDrop(press); }}));
}

void UIBag::onTap(const Press& press)
{
    GameGuideController::removeMaskBgLayer();
    HideTipsView();
    const Player_Item* item = stillInBag(press);
    if (!item) return;
    tip_ = add(make<UIItemTips>(*item, eTipsOpenWindow::bag, press.at, sell_), ItemCard::kDepth);
    if (!sell_) tip_->leaveOpen(*presses_);
}

void UIBag::onDoubleTap(const Press& press)
{
    HideTipsView();
    const Player_Item* item = stillInBag(press);
    if (!item) return;
    if (sell_) return sell_(item->uid);
    const ItemTemplate& kind = *item->tpl();
    if (kind.type == ITEM_TYPE::fragment) UIItemCompose::open(item->uid);
    if (kind.type == ITEM_TYPE::consumable) g_ItemsManager.CmdUseItem(item->uid, g_PartnerSystem.shownPartnerId);
    if (kind.isEquipment()) g_ItemsManager.CmdEquipOn(item->uid, getPosByEquipType(kind.type), g_PartnerSystem.shownPartnerId);
}

void UIBag::onDrop(const Press& press)
{
    const Player_Item* item = stillInBag(press);
    if (!item) return;
    if (const auto target = positionAt(press.at)) return g_ItemsManager.CmdMoveItem(item->uid, item->position, *target);
    if (UIRolePartner* page = UIRolePartner::live(); page && !sell_) page->rolePage().OnDragEquipToRole(item->uid, press.at);
}

bool UIBag::OnDragEquipToBag(uint32_t partnerId, uint64_t uid, Point at)
{
    const auto position = positionAt(at);
    if (position) g_ItemsManager.CmdEquipOff(uid, partnerId, position);
    return position.has_value();
}

Point UIBag::GetItemPointInWorld(uint64_t uid) const
{
    const Player_Item* item = g_ItemsManager.getItemByUId(uid);
    const Node* page = item && item->isInBag() ? strip_->made(item->position / kPerPage) : nullptr;
    return page ? page->toWorld(middleOf(item->position)) : director().center();
}

void UIBag::HideTipsView()
{
    if (tip_) tip_->close();
}

void UIBag::onItemUsed(const ItemUse& use)
{
    if (!use.gifts.empty() && isShown() && live() == this) PopUpManager::addPopUp(true, make<UIGiftOpenResult>(use));
}

// --- the first visit

void UIBag::pointAtFirstGift()
{
    if (pulse_) pulse_->removeSelf();
    if (!PlayerDataProxy::isModuleOpenEffectPlay(kLevelGuideModule)) return;
    for (int position = 0; position < PlayerItemsManager::kCapacity; ++position) {
        const Player_Item* item = shownAt(position);
        Node* page = strip_->made(position / kPerPage);
        if (!page || !isGiftToOpen(item)) continue;
        pulse_ = page->add(pictureOf(item), middleOf(position), 10);
        return keepPopping(pulse_.get());
    }
}

void UIBag::guideTo(const Hole& target)
{
    isNeedGuide = true;
    GameGuideController::showMaskBgLayer(target);
}

void UIBag::StopAniPlay()
{
    if (!pulse_) return;
    pulse_->removeSelf();
    finishPlayNoviceBootstrap();
    PlayerDataProxy::resetModuleOpenEffect(kLevelGuideModule);
}

void UIBag::onExit()
{
    isNeedGuide = false;
    Form::onExit();
}

}  // namespace zav
