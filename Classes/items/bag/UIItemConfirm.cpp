#include "items/bag/UIItemConfirm.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/SpritePlayAnimate.h"
#include "Components/pictures/playFrames.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "engine/base/Notifications.h"
#include "items/bag/ItemCell.h"
#include "items/bag/equipment.h"
#include "mainui/mainui.h"
#include "partner/role/Role_Ctrl.h"
#include "partner/team/PlayerPartnerSystem.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kStrengthen = 8006, kChooseOne = 8106, kLevel = 12204, kNow = 2071, kNext = 2078, kCost = 2085,
              kFirstSlotName = 2065;
constexpr const char* kEffect = "strengtheneffect";
const Rect kLeft{10, 20, 231, 254}, kRight{260, 20, 204, 254};
constexpr ArrowLook kArrow{.frame = "InheritArrow", .rotation = 90};
constexpr Size kFocus{67, 82};
constexpr Point kPreviewFocus{68, 162}, kCellInFocus{13, 35}, kCellMiddle{20.5f, 20.5f};

struct AttributeRow {
    EquipAttribute ItemTemplate::*value;
    int now, next;  // texts
};
constexpr AttributeRow kAttributes[] = {
    {&ItemTemplate::ninjitsuattack, 2072, 2079},  {&ItemTemplate::magicattack, 2073, 2080},
    {&ItemTemplate::leixlaegattack, 2074, 2081},  {&ItemTemplate::ninjitsudefence, 2075, 2082},
    {&ItemTemplate::leixlaegdefence, 2076, 2083}, {&ItemTemplate::hp, 2077, 2084},
};

// Null for an empty slot, and for an item that the bag or the table does not know.
const Player_Item* worn(uint32_t partnerId, int bodySlot)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    const Player_Item* item = partner ? g_ItemsManager.getItemByUId(partner->equipUids[size_t(bodySlot)]) : nullptr;
    return item && item->tpl() ? item : nullptr;
}

const ItemConfirmCfg* nextLevel(const Player_Item& item)
{
    return g_ItemConfirmCfgMgr.GetItemConfirmCfg(item.strengthenLevel + 1);
}

uint32_t costOf(const Player_Item& item, const ItemConfirmCfg& next)
{
    return uint32_t(float(next.strengthenusecoin) * item.tpl()->strengthenuseratio);
}

bool canStrengthen(const Player_Item* item)
{
    const ItemConfirmCfg* next = item ? nextLevel(*item) : nullptr;
    return next && costOf(*item, *next) <= hero().silver && item->strengthenLevel < hero().level;
}

Color priceColor(uint32_t silver) { return silver <= hero().silver ? kGreen : kRed; }

void showNothing(Form& preview)
{
    const Point middle = preview.size().center();
    preview.picture(middle + Point{0, 15}, "EquipPotBk");
    preview.label(middle - Point{0, 55}, text(kChooseOne), {.fontSize = 12, .anchor = kCentredText.anchor})
        ->setColor({10, 200, 20});
}

void showNextLevel(Form& preview, const Player_Item& item)
{
    const ItemTemplate& kind = *item.tpl();
    const float middle = kPreviewFocus.x + kFocus.width / 2;
    preview.box({kPreviewFocus, kFocus}, "Focus");
    preview.put(kPreviewFocus + kCellInFocus, make<ItemCell>())->show(item.id);
    preview.label({middle, kPreviewFocus.y + 26}, kind.name, kCentredText)->setColor(GetEquipColor(kind.quality));
    preview.label({middle, kPreviewFocus.y + 13}, text(kLevel, item.strengthenLevel), kCentredText);

    const ItemConfirmCfg* next = nextLevel(item);
    float y = 146;
    preview.label({20, y}, text(kNow))->setColor(kYellow);
    preview.label({115, y}, text(kNext))->setColor(kYellow);
    for (const AttributeRow& row : kAttributes) {
        const EquipAttribute& value = kind.*row.value;
        if (value.base == 0) continue;
        preview.label({20, y -= 15}, text(row.now, value.at(item.strengthenLevel)));
        const float x = preview.label({115, y}, text(row.next))->bounds().right();
        preview.label({x, y}, formatText("+%d", value.at(item.strengthenLevel + 1)))
            ->setColor(next ? priceColor(next->strengthenusecoin) : kWhite);
    }
    if (next) preview.label({20, y - 16}, text(kCost, costOf(item, *next)))->setColor(priceColor(costOf(item, *next)));
}

}  // namespace

UIItemConfirm::UIItemConfirm()
{
    useSheet(kEffect);
    box(kLeft, "UIAreaBk");
    strip_ = put(kLeft.origin, make<PagedStrip>(kLeft.size, 0, [this](int page) { return makePage(team_[size_t(page)]); }));
    strip_->onPage([this](int page) { onPage(page); });
    put({66, 255}, strip_->arrow(PagedStrip::back, kArrow));
    put({185, 255}, strip_->arrow(PagedStrip::forth, kArrow));
    put({kLeft.center().x, 10}, strip_->dots());
    picture({92, 227}, "copper");
    label({105, 227}, getSilverShow);
    const auto choose = [this](const Press& press) {
        const Player_Item* item = worn(partnerId_, int(press.thing));
        select(item ? item->uid : 0);
    };
    add(make<PressRecogniser>(
        PressRules{}, PressHandlers{.thingAt = [this](Point at) { return ItemCell::keyAt(*strip_, at); }, .onTap = choose}));

    box(kRight, "UIAreaBk");
    preview_ = put(kRight.origin, make<Node>());
    keepFresh([this] {
        refreshPages();
        showPreview();
    });
    addStrengthenButton();

    refreshOn(kItemsChanged);
    refreshOn(kPartnerChanged);
    refreshOn(kSilverChanged);
    refreshOn(kLevelChanged);
    observe<uint64_t>(this, kItemStrengthened, [this](auto uid) {
        if (uid == selectedUid_) PlayAnimate();
    });
    observe<uint32_t>(this, kPartnerJoined, &UIItemConfirm::SetCurPartner);
    observe(this, kPartnerLeft, [this] { SetCurPartner(g_PartnerSystem.mainRoleId()); });
    observe(this, kTeamChanged, [this] { SetCurPartner(partnerId_); });
}

// --- pages

void UIItemConfirm::SetCurPartner(uint32_t id)
{
    team_.clear();
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList()) team_.push_back(partner->id);
    const auto at = std::ranges::find(team_, id);
    strip_->setPages(int(team_.size()));
    strip_->showPage(at == team_.end() ? 0 : int(at - team_.begin()));
    onPage(strip_->page());
}

void UIItemConfirm::onPage(int page)
{
    partnerId_ = team_.empty() ? 0 : team_[size_t(page)];
    const Player_Item* first = nullptr;
    for (int slot = 0; slot < kBodySlots && !first; ++slot) first = worn(partnerId_, slot);
    select(first ? first->uid : 0);
}

Ref<Node> UIItemConfirm::makePage(uint32_t partnerId)
{
    auto page = make<Form>(kLeft.size);
    page->box({69, 222, 93, 26}, "PropertyBk");
    page->label({115.5f, 235}, g_PartnerSystem.getPartner(partnerId)->name(), {.fontSize = 11, .anchor = kCentredText.anchor});
    for (int slot = 0; slot < kBodySlots; ++slot) addSlot(*page, partnerId, slot);
    return page;
}

void UIItemConfirm::addSlot(Form& page, uint32_t partnerId, int slot)
{
    const Point corner{7 + 75 * float(slot % 3), 108 - 95 * float(slot / 3)};
    const float middle = corner.x + kFocus.width / 2;
    Node* focus = page.box({corner, kFocus}, "Focus");
    Node* empty = page.put(corner + kCellInFocus + kCellMiddle, make<ItemCell>(slot, GetEquipSlotFileByPos(slot)));
    empty->setAnchor(kCentredText.anchor);
    ItemCell* full = page.put(corner + kCellInFocus, make<ItemCell>(slot));
    Node* sign =
        page.pictureButton(corner + kCellInFocus + kCellMiddle, "GoldPillLvlupFlag", "", [=] { wearBest(partnerId, slot); });
    sign->setName("wear " + std::to_string(slot));
    auto* name = page.label({middle, corner.y + 26}, "", kCentredText);
    auto* level = page.label({middle, corner.y + 13}, "", kCentredText);
    page.keepFresh([=, this] {
        const Player_Item* item = worn(partnerId, slot);
        focus->setVisible(item && item->uid == selectedUid_);
        empty->setVisible(!item);
        sign->setVisible(!item);
        full->show(item ? item->id : 0)->setVisible(item != nullptr);
        name->setText(item ? item->tpl()->name : text(kFirstSlotName + slot));
        name->setColor(item ? GetEquipColor(item->tpl()->quality) : kWhite);
        level->setText(item ? text(kLevel, item->strengthenLevel) : "");
    });
}

void UIItemConfirm::refreshPages()
{
    for (int page = 0; page < strip_->pages(); ++page)
        if (Form* made = strip_->made<Form>(page)) made->refresh();
}

// --- the chosen piece

void UIItemConfirm::select(uint64_t uid)
{
    selectedUid_ = uid;
    refresh();
}

const Player_Item* UIItemConfirm::selected() const
{
    const Player_Item* item = g_ItemsManager.getItemByUId(selectedUid_);
    return item && item->tpl() ? item : nullptr;
}

void UIItemConfirm::showPreview()
{
    preview_->removeAll();
    Form& preview = *preview_->add(make<Form>(kRight.size));
    selected() ? showNextLevel(preview, *selected()) : showNothing(preview);
}

// Until the player has tried it for the first time, a twin pops out of it.
void UIItemConfirm::addStrengthenButton()
{
    const Point at{kRight.center().x, 40};
    UIButton3* shown =
        button(at, text(kStrengthen), [this] { strengthen(); },
               {.enabledIf = [this] { return canStrengthen(selected()); }, .waitsFor = PlayerItemsManager::strengthen});
    shown->setName("strengthen");
    showIf(shown, [this] { return selected() != nullptr; });
    if (!PlayerDataProxy::isModuleOpenEffectPlay(kStrengthenModule)) return;
    UIButton3* twin = button(at, text(kStrengthen), {});
    twin->ignoreTouches();
    keepPopping(twin);
    showIf(twin, [this] { return selected() && PlayerDataProxy::isModuleOpenEffectPlay(kStrengthenModule); });
}

void UIItemConfirm::strengthen()
{
    g_ItemsManager.CmdConfirmItem(partnerId_, selectedUid_);
    if (!PlayerDataProxy::isModuleOpenEffectPlay(kStrengthenModule)) return;
    finishPlayNoviceBootstrap();
    PlayerDataProxy::resetModuleOpenEffect(kStrengthenModule);
    refresh();
}

void UIItemConfirm::PlayAnimate()
{
    Sprite* sparks = put(kRight.origin + kPreviewFocus + kCellInFocus + kCellMiddle, make<Sprite>());
    playOnce(sparks, SpriteFrameManager::getFightFrames(kEffect), 1 / 16.f, [sparks] { sparks->removeSelf(); });
}

}  // namespace zav
