#include "items/bag/UIItemTips.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/questions/spendGold.h"
#include "core/config/PartnerTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "items/bag/UIBag.h"
#include "items/bag/UIItemCompose.h"
#include "map/guide/GameGuideController.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kLevel = 1195, kSell = 8025, kDestroy = 8026, kTakeOff = 8027, kWear = 8028, kUse = 8029, kCompose = 8030;
constexpr float kButtonScale = 0.75f, kButtonRow = 23;
constexpr uint32_t kGuidedGift = 1803, kGuidedLevel = 10;

Color met(bool isMet) { return isMet ? kGreen : kRed; }

void takeOff(const Player_Item& item) { g_ItemsManager.CmdEquipOff(item.uid, g_PartnerSystem.shownPartnerId); }

void wear(const Player_Item& item)
{
    g_ItemsManager.CmdEquipOn(item.uid, getPosByEquipType(item.tpl()->type), g_PartnerSystem.shownPartnerId);
}

void use(const Player_Item& item)
{
    GameGuideController::removeMaskBgLayer();
    if (UIBag* bag = UIBag::live(); bag && item.is(ITEM_TYPE::gift)) bag->StopAniPlay();
    g_ItemsManager.CmdUseItem(item.uid, g_PartnerSystem.shownPartnerId);
}

void compose(const Player_Item& item) { UIItemCompose::open(item.uid); }

void askToDestroy(const Player_Item& item)
{
    spendGold(AlertGoldType::destroyItem, {item.uid, item.tpl()->name}, nullptr, GetEquipColor(item.tpl()->quality));
}

}  // namespace

UIItemTips::UIItemTips(const Player_Item& item, eTipsOpenWindow where, Point upperLeft, const SellItem& sell)
    : ItemCard(upperLeft), uid_(item.uid)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(g_PartnerSystem.shownPartnerId);
    const ItemTemplate* kind = item.tpl();
    if (!partner || !kind) {
        if (!partner) log("错误：找不到伙伴指针");
        finish();
        return;
    }
    const ConfigPartnerVO* figure = partner->config();
    describe(
        *kind, item.strengthenLevel,
        {text(kLevel, kind->itemlevel), met(partner->level >= kind->needlevel), met(figure && item.IsJobFit(figure->class_))});
    if (where != eTipsOpenWindow::buyBack) addSalePrice(*kind, item.strengthenLevel);
    finish(where == eTipsOpenWindow::buyBack ? 0 : kButtonRow);

    if (where == eTipsOpenWindow::bag) addBagButtons(*kind, sell);
    if (where == eTipsOpenWindow::worn && kind->isEquipment()) addButton(Side::right, kTakeOff, takeOff);
}

void UIItemTips::leaveOpen(PressRecogniser& presses) { presses_ = &presses; }

bool UIItemTips::coversAt(Point world) const
{
    return ItemCard::coversAt(world) && !(presses_ && presses_->thingAt(world) == uid_);
}

void UIItemTips::addBagButtons(const ItemTemplate& kind, const SellItem& sell)
{
    if (kind.isEquipment() && !sell) addButton(Side::left, kWear, wear);
    if ((kind.type == ITEM_TYPE::recipe || kind.type == ITEM_TYPE::fragment) && kind.newitem.size() == 1)
        addButton(Side::left, kCompose, compose);
    if (kind.isGift() || kind.type == ITEM_TYPE::consumable) {
        UIButton3* button = addButton(Side::left, kUse, use);
        if (kind.id == kGuidedGift && hero().level == kGuidedLevel)
            after(this, 0.1f, "guide", [button] { UIBag::guideTo(*button); });
    }
    if (sell)
        addButton(Side::right, kSell, [sell](const Player_Item& item) { sell(item.uid); });
    else
        addButton(Side::right, kDestroy, askToDestroy);
}

UIButton3* UIItemTips::addButton(Side side, int caption, Action act)
{
    const auto onTap = [this, act = std::move(act)] {
        close();
        if (const Player_Item* item = g_ItemsManager.getItemByUId(uid_); item && item->tpl()) act(*item);
    };
    UIButton3* added = button({0, 0}, text(caption), onTap, {.style = ButtonStyle::tip});
    added->setScale(kButtonScale);
    const float inset = 10 + added->bounds().size.width / 2;
    added->setPosition(side == Side::left ? inset : size().width - inset, 16);
    return added;
}

}  // namespace zav
