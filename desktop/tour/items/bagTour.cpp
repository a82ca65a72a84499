// The bag: looking, wearing, tidying, using, composing and strengthening; the shops and the merchant.
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/items/bagHands.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/scene/Touch.h"
#include "items/bag/UIGiftOpenResult.h"
#include "items/bag/UIItemCompose.h"
#include "items/shops/MystShop.h"
#include "items/shops/ShopWindow.h"
#include "items/shops/UIShopItemTips.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sandbox/server/Visit.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

enum BodySlot { weapon, helmet, armour, charm, ring, boots };
constexpr uint32_t kSmith = 1002, kHealer = 1003, kMerchant = 1005;  // NPCs

const Player_Item& worn(Tour& tour, BodySlot slot)
{
    const Player_Item* item = g_ItemsManager.getItemByUId(g_PartnerSystem.getMainPartner()->equipUids[slot]);
    tour.expect(item != nullptr, "the hero wears something in slot " + std::to_string(slot));
    return *item;
}

void carry(Tour& tour, Point from, Point to) { tour.drag(from, to, 0.2f, 0.3f); }

void swipeLeft(Tour& tour, Point from)
{
    tour.drag(from, from - Point{80, 0}, 0.2f);
    tour.turn(0.2f);
}

// --- the bag

void wearing(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::bag);
    tour.picture("the bag");

    openTipOf(tour, 2102);
    for (const char* line : {"木剑 (+1)", "绝学攻击 +36", "剑忍", "售价：105银币"}) tour.see(line);
    tour.picture("a weapon of another class");
    tour.tap("装备");
    tour.seeToast(text(2092));
    tour.expectSent(30);

    const Player_Item spare = inBag(tour, 2101);
    const uint64_t before = worn(tour, weapon).uid;
    tour.doubleTap(slotOf(tour, 2101));
    tour.expectSent(request(30).u64(spare.uid).u32(hero().templateId).u8(weapon));
    tour.expect(worn(tour, weapon).uid == spare.uid, "the hero wears the spare weapon");
    tour.expect(g_ItemsManager.getBagItemByPos(spare.position)->uid == before, "the old one lies in its slot");

    carry(tour, slotOf(tour, 2502), tour.at("body 4"));
    tour.expect(worn(tour, ring).id == 2502, "a ring that is carried to its slot is worn");
    tour.pass(4);  // the new fighting power has floated away
    tour.tap("body 2");
    tour.see("赤鳞甲 (+11)");
    tour.picture("what is worn");
    tour.tap("卸下");
    tour.expect(UIBag::m_cur_bagpage == inBag(tour, 2302).position / 20, "the bag turns to what was taken off");
    const Point helmetAt = tour.at("body 1");
    carry(tour, helmetAt, slotAt(tour, 37));
    tour.expect(inBag(tour, 2202).position == 37, "the helmet lies where it was dropped");
}

void tidying(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::bag);
    const Player_Item pills = inBag(tour, 1001);
    const Point from = slotOf(tour, 1001), to = slotAt(tour, 12);
    touchBegan(0, from);
    tour.turn(0.3f);
    touchMoved(0, to + Point{8, 8});
    tour.snapshot("a stack is carried");
    touchEnded(0, to);
    tour.settle();
    tour.expectSent(request(34).u64(pills.uid).u8(pills.position).u8(12));
    tour.expect(inBag(tour, 1001).position == 12, "the stack has moved");

    swipeLeft(tour, to);
    tour.expect(UIBag::m_cur_bagpage == 1, "the second page shows");
    tour.seeNo("回春丹");
    tour.tap(tour.see<UIBag>().toWorld({132.5f - 2 * 19, 60}));
    tour.expect(UIBag::m_cur_bagpage == 0, "the first dot leads back");

    tour.tap("整理");
    tour.expect(g_ItemsManager.getBagItemByPos(0)->id == 2101, "equipment comes first");
    tour.tap("整理");
    tour.seeToast(text(2088));
    tour.expectSent(42);

    const uint64_t uid = inBag(tour, 1004).uid;
    openTipOf(tour, 1004);
    tour.tap("销毁");
    tour.picture("destroying asks first");
    tour.expectNotSent(33);
    tour.tap("确定");
    tour.expectSent(request(33).u64(uid));
    tour.seeNo("青竹剑谱");
}

void gifts(Tour& tour)
{
    tour.enterAsNewRole();
    PlayerDataProxy::getPlayer().openModules[100] = true;
    pressButton(tour, MainButton::bag);
    tour.turn(0.2f);
    tour.expect(UIBag::isNeedGuide, "the bag points at the gift");
    tour.snapshot("the first visit");
    openTipOf(tour, 1801);
    tour.picture("a gift");
    tour.tap("使用");
    for (const char* plate : {"新人礼包", "银币×2000", "回春丹×3", "布头巾×1"}) tour.see(plate);
    tour.picture("what was in it");
    tour.tap("确定");
    hearGuideOut(tour);
    tour.expect(!PlayerDataProxy::isModuleOpenEffectPlay(100) && !UIBag::isNeedGuide, "the first visit is over");
    tour.expect(inBag(tour, 1001).count == 3 && !g_ItemsManager.HasItemInBagByItemId(1801), "the gift has become its contents");

    openTipOf(tour, 1803);
    tour.tap("使用");
    tour.seeToast(text(12304));

    tour.command("additem 1901");
    openTipOf(tour, 1901);
    tour.tap("使用");
    tour.see("体力×5");
    tour.turn(0.45f);
    tour.snapshot("fireworks");
    tour.tap("确定");

    tour.doubleTap(slotOf(tour, 1001));
    tour.see("经验×120");
    tour.tap("确定");
    tour.pass(4);  // the new level has floated away
    tour.open("gift result");
    tour.see(text(12515));
    tour.picture("the reward of an activity");
}

void composing(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::bag);
    const uint64_t fragment = inBag(tour, 1005).uid;
    openTipOf(tour, 1005);
    tour.tap("合成");
    for (const char* line : {"古墓秘宝", "7/2", "12/5"}) tour.see(line);
    tour.seeNo("立即合成");
    tour.picture("an item");
    tour.doubleTap(tour.at("合成"));
    tour.expectSent(request(41).u64(fragment).u8(false));
    tour.seeToast(text(2100));
    tour.expect(!UIItemCompose::live() && inBag(tour, 1804).count == 1, "the window has closed, and the treasure is there");

    const uint64_t recipe = inBag(tour, 1007).uid, old = worn(tour, weapon).uid;
    const uint32_t gold = hero().gold;
    tour.tap("upgrade");
    for (const char* line : {"铁虎拳套", "强化等级：4", "绝学攻击 +178", "3/5"}) tour.see(line);
    tour.picture("equipment, with something missing");
    tour.tap("立即合成");
    tour.see("16金币");
    tour.picture("gold for what is missing");
    tour.tap("确定");
    tour.expectSent(request(40).u64(recipe).u8(1).u64(old).u32(hero().templateId).u8(true));
    tour.expect(worn(tour, weapon).id == 2111 && worn(tour, weapon).strengthenLevel == 4, "the hero wears the better weapon");
    tour.expect(hero().gold == gold - 16 && !UIItemCompose::live(), "it is paid, and the window has closed");

    tour.doubleTap(slotOf(tour, 1005));
    tour.settle();
    tour.tap(tour.see<ItemCell>("青竹节"));
    tour.seeNo("整理");  // off to where it drops
    tour.see("目标");    // on the copy that yields it
}

void strengthening(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::bag);
    tour.tap("强化");
    tour.tap("wear 4");
    tour.expect(worn(tour, ring).id == 2502, "the sign puts on the best ring");

    tour.pass(4);  // the rise of the fighting power has gone
    tour.tap(tour.see<ItemCell>("赤鳞甲"));
    for (const char* line : {"生命+560", "+590", "强化费用：6480银币"}) tour.see(line);
    tour.picture("what the next level brings");
    const uint32_t silver = hero().silver;
    tour.doubleTap("strengthen");
    tour.expectSent(request(36).u32(hero().templateId).u64(worn(tour, armour).uid));
    tour.see("生命+590");
    tour.expect(worn(tour, armour).strengthenLevel == 12 && hero().silver == silver - 6480, "one level is paid for");
    tour.turn(0.2f);
    tour.snapshot("sparks");

    tour.command("setmoney 100");
    tour.pass(4);
    tour.tap("strengthen");
    tour.expectNotSent(36);

    swipeLeft(tour, tour.at("流光戒"));
    tour.see("青岚");
    tour.see("青竹剑");
    swipeLeft(tour, tour.at("疾风靴"));
    tour.see("小桃");
    tour.see(text(8106));
    tour.picture("a partner who wears nothing");
    tour.tap("wear 0");
    tour.see("药杵");
    tour.tap("wear 3");
    tour.tap("人物");
    tour.see("page 11");
}

// --- the shops

void sellAndBuyBack(Tour& tour, ShopKind kind, uint32_t shopId)
{
    const Player_Item iron = inBag(tour, 1002);
    const uint32_t silver = hero().silver;
    tour.doubleTap(slotOf(tour, 1002));
    tour.expectSent(request(203).u8(uint8_t(kind)).u32(shopId).u64(iron.uid));
    tour.expect(hero().silver == silver + CalculateItemSalePrice(0, *iron.tpl()) && !g_ItemsManager.getItemByUId(iron.uid),
                "the iron is sold for the price that the windows show");
    tour.tap("buy back 精铁");
    tour.expectSent(request(204).u8(uint8_t(kind)).u32(shopId).u64(iron.uid));
    tour.seeNo("buy back 精铁");
    tour.expect(hero().silver == silver && inBag(tour, 1002).count == iron.count, "the iron is back");
}

void smith(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.silver = 850; });
    chooseAt(tour, kSmith, "购买装备");
    tour.doubleTap("buy 木剑");
    tour.expectSent(request(202).u8(0).u32(1).u32(2102));
    tour.seeToast(text(12527));
    tour.expect(g_ItemsManager.getNumByItemId(2102) == 2, "a second sword is there");
    tour.expect(tour.see("银币 440").color() == kRed && tour.see("银币 420").color() == kWhite, "what is too dear is red");
    tour.picture("the smith");
    tour.tap("buy 短苦无");
    tour.seeToast(text(1002));

    tour.tap(tour.at("buy 皮拳套") - Point{135, 0});
    tour.see<UIShopItemTips>();
    tour.picture("what goods are");
    sellAndBuyBack(tour, ShopKind::ordinary, 1);

    tour.doubleTap(slotOf(tour, 1003));
    openTipOf(tour, 2502);
    tour.tap("出售");
    tour.expect(tour.at("buy back 流光戒").y > tour.at("buy back 沙金").y, "the last sale is on top");
    tour.picture("buying back");
    tour.tap(tour.at("buy back 流光戒") - Point{135, 0});
    tour.see("流光戒 (+1)");
    tour.seeNo("出售");
    tour.tap("close");

    pressButton(tour, MainButton::bag);
    tour.tap("商店");
    tour.see("buy 青竹节");
    tour.expect(!UIRoleWindow::live(), "the shop has taken its place");
}

void otherShops(Tour& tour)
{
    tour.enterAsVeteran();
    chooseAt(tour, kHealer, "逛逛庙会");
    tour.see("沙金 5");
    tour.picture("the fair");
    tour.tap("buy 金叶子");
    tour.seeToast(text(12530));
    for (const int left : {2, 1, 0}) {
        tour.tap("buy 远行宝箱");
        tour.seeToast(text(12526, 3, left));
    }
    tour.tap("buy 远行宝箱");
    tour.seeToast(text(12532, 3));
    sellAndBuyBack(tour, ShopKind::activity, 1);
    tour.tap("close");
    tour.settle();

    chooseAt(tour, kMerchant, "用影丸兑换");
    tour.see("每日限购3个");
    tour.picture("for shadow pills");
    tour.tap("buy 赤火秘药");
    tour.seeToast(text(12525, 3, 2));
    tour.see("影丸:320");
    tour.onServer([](sandbox::Visit& visit) { visit.set(&sandbox::Role::shadowPills, 44); });
    tour.expect(tour.see("影丸 45").color() == kRed && tour.see("影丸 40").color() == kWhite, "prices follow the pills");
    tour.tap("buy 碧水秘药");
    tour.seeToast(text(12533));
    sellAndBuyBack(tour, ShopKind::shadowPill, 4);
}

void mysteriousMerchant(Tour& tour)
{
    tour.enterAsVeteran();
    chooseAt(tour, kMerchant, "看看货物");
    tour.expectSent(208);
    tour.expectSent(210);
    tour.see("[山间客] ");
    const MystShopItem goods = g_MystShop.goods().at(3);
    const std::string name = g_ItemTemplateMgr.getItem(goods.itemId)->name;
    tour.doubleTap("buy " + name);
    tour.expectSent(request(205).u32(goods.itemId).u8(3));
    tour.see(text(12520));
    tour.see("[" + hero().name + "] ");
    tour.picture("one is sold");
    tour.tap(tour.see<ItemCell>(name));
    tour.see<UIShopItemTips>();

    const uint32_t gold = hero().gold;
    for (const char* price : {"10金币", "25金币", "40金币"}) {
        tour.tap("refresh");
        tour.see(price);
        tour.tap("确定");
    }
    tour.seeNo(text(12520));
    tour.seeNo(text(12521));
    tour.tap("refresh");
    tour.seeToast(text(12522));
    tour.expectSent(206, 3);
    tour.expect(hero().gold == gold - 75, "three refreshes are paid");

    tour.command("skip 7180");
    tour.tap("close");
    tour.settle();
    chooseAt(tour, kMerchant, "看看货物");
    tour.seePart("00:00:1");
    tour.expectSent(210);
    tour.pass(25);
    tour.expectSent(210);
    tour.seePart("01:59:");
}

}  // namespace

TourParts bagParts()
{
    return {{"items-wearing", wearing},
            {"items-tidying", tidying},
            {"items-gifts", gifts},
            {"items-composing", composing},
            {"items-strengthening", strengthening},
            {"items-smith", smith},
            {"items-other-shops", otherShops},
            {"items-merchant", mysteriousMerchant}};
}

}  // namespace desktop
