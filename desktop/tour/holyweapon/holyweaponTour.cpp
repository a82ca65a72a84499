// Holy weapons and gems: drawing, wearing, feeding, inlaying, washing, composing, what comes unasked, and the first visit.
#include "Components/lists/ScrollNumberPicker.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "desktop/tour/activity/helperHub.h"
#include "desktop/tour/holyweapon/weaponHands.h"
#include "holyweapon/forge/ArticaftForge.h"
#include "holyweapon/tutorial.h"
#include "holyweapon/weaponTexts.h"
#include "map/guide/GameGuideController.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sandbox/server/Visit.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

const ArticaftData& data = g_ArticaftData;

uint32_t gold() { return PlayerDataProxy::getPlayer().gold; }

void admire(Tour& tour, std::string_view weapon)
{
    tour.waitFor("点击屏幕继续");
    tour.see(weapon);
    tour.tapTwice("点击屏幕继续");
    tour.seeNo("点击屏幕继续");
}

// --- the forge

void drawForFreeAndForSeals(Tour& tour)
{
    tour.see("今日免费次数：4");
    tour.see("15 %");
    tour.picture("the forge");
    tour.tap("draw1");
    tour.expectSent(request(902).u8(1).u8(0));
    tour.tap(Point{240, 100});  // too early to send it away
    admire(tour, "柳絮扇");

    tour.see("今日免费次数：3");
    tour.see("炉印铸造");
    tour.picture("cooling down, with seals in the bag");
    tour.doubleTap("draw1");
    tour.expectSent(request(902).u8(1).u8(2));
    tour.waitOutToast();
    admire(tour, "竹露剑");
    tour.seeNo("炉印铸造");
    tour.see("金币铸造");
    tour.pass(20);
    tour.seeNo("金币铸造");
}

void useUpTheGoldFurnace(Tour& tour)
{
    tour.tap("draw3");
    tour.waitFor("点击屏幕继续");
    tour.picture("a drawn weapon");
    admire(tour, "曜夜剑");
    tour.see("40 %");
    tour.expectSent(902);

    const uint32_t before = gold();
    tour.tap("draw3");
    tour.picture("the question before a gold draw");
    tour.expectNotSent(902);
    tour.tap("确定");
    tour.expectSent(request(902).u8(3).u8(1));
    admire(tour, "寒泉杖");
    tour.expect(gold() == before - 150, "one draw was paid");

    tour.pass(20);
    tour.tap("draw3");
    admire(tour, "焚霞扇");
    tour.see("今日还可用金币铸造1次");
    tour.picture("only gold draws are left");
    tour.tap("draw3");
    tour.tap("确定");
    admire(tour, "镇岳盾");
    tour.see("今日的次数已用完");
    tour.expectSent(902, 2);
    tour.tap("draw3");
    tour.expectNotSent(902);
    tour.picture("used up");
}

void forge(Tour& tour)
{
    tour.enterAsVeteran();
    tapTile(tour, eWorldActivityType::forge);
    tour.settle();
    tour.expectSent(913);
    drawForFreeAndForSeals(tour);
    useUpTheGoldFurnace(tour);

    tour.tap("help");
    tour.see("冷却时可以用炉印或金币铸造。");
    tour.tap("冷却时可以用炉印或金币铸造。");
    tour.tap("装配");
    for (const uint16_t code : {900, 925, 901}) tour.expectSent(code);
    tour.see("曜夜剑");
    tour.expect(data.GetBagHWCount() == 20, "six weapons were drawn");
}

// --- wearing

void wearing(Tour& tour)
{
    tour.enterAsVeteran();
    openWeapons(tour);
    const uint32_t hero = g_PartnerSystem.mainRoleId(), power = PlayerDataProxy::getPlayer().power;
    tour.drag(tour.at("weaponBag3"), tour.at("weaponBag0"));
    tour.turn(0.2f);
    const uint64_t first = weaponIn(tour, "weaponBag12"), second = weaponIn(tour, "weaponBag13");
    carry(tour, "weaponBag12", "weaponSlot1");
    tour.expectSent(request(903).u64(first).u32(hero).u8(1));
    tour.expect(weaponIn(tour, "weaponSlot1") == first && weaponIn(tour, "weaponBag12") == 0, "it has moved to the slot");
    tour.expect(PlayerDataProxy::getPlayer().power > power, "it makes the hero stronger");
    carry(tour, "weaponBag13", "weaponSlot1");
    tour.expect(weaponIn(tour, "weaponSlot1") == second && weaponIn(tour, "weaponBag12") == first, "the first is back");
    carry(tour, "weaponBag12", "weaponSlot3");
    tour.seeToast(text(5033));

    tour.drag(tour.at("weaponBag16"), tour.at("weaponBag19"));
    tour.turn(0.2f);
    const uint64_t best = weaponIn(tour, "weaponBag0");
    touchBegan(0, tour.at("weaponBag0"));
    tour.turn(0.3f);
    touchMoved(0, tour.at("weaponSlot0") + Point{70, -10});
    tour.snapshot("a weapon is carried");
    touchMoved(0, tour.at("weaponSlot0"));
    touchEnded(0, tour.at("weaponSlot0"));
    tour.turn(5);
    tour.picture("the weapons view");

    tour.tap("wearer11");
    tour.expect(weaponIn(tour, "weaponSlot0") == 0, "the partner wears nothing");
    carry(tour, "weaponBag1", "weaponSlot0");
    tour.expect(g_PartnerSystem.getPartner(11)->holyWeaponSlots[0].uid != 0, "now he does");

    tour.tap(formatText("wearer%d", hero));
    carry(tour, "weaponSlot0", "weaponSlot2");
    tour.expectNotSent(904);
    carry(tour, "weaponSlot0", "weaponBag6");
    tour.expectSent(request(904).u32(hero).u8(0));
    tour.expect(weaponIn(tour, "weaponBag0") == best, "it takes the first empty cell");
}

// --- feeding

void lookAtAndLock(Tour& tour)
{
    const uint64_t uid = weaponIn(tour, "weaponBag2");
    tour.tap("weaponBag2");
    tour.see("130/400");
    tour.picture("a weapon's tip");
    tour.tap("help");
    tour.picture("its help");
    tour.tap("锁定的神器不会被吞噬。");
    tour.tap("lock");
    tour.expectSent(request(918).u64(uid).u8(1));
    tour.tap("返回");
    tour.expect(findNode(&tour.see("weaponBag2"), [](Node& part) { return part.name() == "locked"; }), "its cell has a lock");
}

void feeding(Tour& tour)
{
    tour.enterAsVeteran();
    openWeapons(tour);
    lookAtAndLock(tour);

    const uint64_t target = weaponIn(tour, "weaponBag0");
    carry(tour, "weaponBag0", "weaponSlot0");
    tour.turn(2);
    tour.tap("weaponSlot0");
    tour.tap("升级");
    tour.picture("no food yet");
    tour.expect(weaponIn(tour, "weaponBag10") != 0 && weaponIn(tour, "weaponBag11") == 0, "the locked ones are absent");
    const uint64_t plain = weaponIn(tour, "weaponBag0"), good = weaponIn(tour, "weaponBag10");
    for (const char* cell : {"weaponBag0", "weaponBag0", "weaponBag1", "weaponBag10"}) tour.tap(cell);
    tour.see("可得经验：520");
    tour.tap("food1");
    tour.see("可得经验：460");
    tour.see("灵剑 Lv.2");
    tour.see("500/800");
    tour.turn(0.6f);  // the bar blinks
    tour.picture("what it would become");

    tour.tap("吞噬");
    tour.picture("the question about good food");
    tour.tap("取消");
    tour.expectNotSent(905);
    tour.tap("吞噬");
    tour.tap("确定");
    tour.expectSent(request(905).u64(target).u8(2).u64(plain).u64(good));
    tour.turn(1.5f);
    tour.see("武力攻击 240");
    tour.see("可得经验：460");
    tour.expect(weaponIn(tour, "weaponBag0") == 0 && !data.GetHW(good), "the food is gone");
    tour.tap("吞噬");
    tour.seeToast(text(8126));
    tour.tap("关闭");
    tour.expect(showsText(tour.see("weaponSlot0"), "Lv.2"), "the slot shows the new level");
}

// --- inlay

void fillHoles(Tour& tour, uint64_t uid)
{
    tour.see("下阶镶嵌: 武力攻击 +25");
    const uint64_t highest = data.LookupStoneById(110)->uid;
    carry(tour, "gemBag0", "hole0");
    tour.expectSent(request(906).u64(uid).u64(highest).u8(0));
    tour.see("1阶镶嵌: 武力攻击 +25");
    tour.seeNo("10级赤焰石");

    carry(tour, "gemBag9", "hole1");
    tour.see("2阶镶嵌: 武力攻击 +50");
    carry(tour, "gemBag9", "hole1");
    tour.seeToast(text(5041));
    carry(tour, "gemBag2", "hole4");
    tour.see("2阶镶嵌: 武力攻击 +50");  // the third attribute is still off
    tour.tap("hole1");
    tour.see("水元素之力 +40");
    tour.picture("five holes, and a gem's tip");
}

void inlay(Tour& tour)
{
    tour.enterAsVeteran();
    openWeapons(tour);
    const uint64_t uid = weaponIn(tour, "weaponBag0");
    tour.tap("weaponBag0");
    tour.tap("镶嵌");
    tour.expectSent(907);
    fillHoles(tour, uid);

    carry(tour, "hole0", "hole3");
    tour.expectNotSent(911);
    carry(tour, "hole0", "gemBag7");
    tour.expectSent(request(911).u64(uid).u8(0));
    tour.see("10级赤焰石");
    tour.seeNoPart("2阶镶嵌");
    tour.tap("返回");
    const auto isBlueHole = [blue = getUISpriteFrame("color_blue")](Node& part) {
        const auto* picture = dynamic_cast<Sprite*>(&part);
        return picture && picture->frame() == blue;
    };
    tour.expect(findNode(&tour.see("weaponBag0"), isBlueHole), "the cell shows its gems");
    tour.picture("gems in the bag's cell");

    tour.tap("weaponBag6");
    tour.tap("镶嵌");
    tour.expectNotSent(907);
    tour.seeNo("hole2");
    tour.picture("two holes");
}

// --- washing

void washTenTimes(Tour& tour, uint64_t uid)
{
    for (const char* lock : {"lock0", "lock1", "lock2", "lock4", "lock3"}) tour.tap(lock);
    tour.seeToast(text(5020));
    tour.tap("lock1");
    tour.tap("lock2");
    tour.see("500");
    tour.picture("what washing costs");
    tour.tap("洗炼十次");
    tour.picture("the question before a wash");
    tour.tap("取消");
    tour.expectNotSent(916);

    const uint32_t before = gold();
    tour.tap("洗炼十次");
    tour.tap("确定");
    tour.expectSent(request(916).u64(uid).u8(10).u8(5).u8(1).u8(0).u8(0).u8(0).u8(1));
    tour.expect(gold() == before - 500 && data.washStoneCount == 0, "five stones and the rest in gold");
    tour.seeNo("洗炼十次");
}

void washing(Tour& tour)
{
    const auto openWindow = [&] {
        tour.tap("weaponBag0");
        tour.tap("洗炼");
    };
    tour.enterAsVeteran();
    openWeapons(tour);
    const uint64_t uid = weaponIn(tour, "weaponBag0");
    openWindow();
    washTenTimes(tour, uid);

    tour.enterAgain();
    openWeapons(tour);
    openWindow();
    tour.drag(tour.at("结果2") + Point{60, -40}, tour.at("结果1") + Point{0, -40}, 1.5f);
    tour.turn(1);
    tour.tap("结果4");
    tour.picture("ten results");
    const WashStone chosen = data.GetHW(uid)->washResults.at(3);
    tour.tapTwice("保留");
    tour.expectSent(request(917).u64(uid).u8(3));
    tour.expect(data.GetHW(uid)->randAttrs[1].value == chosen[1].value, "the weapon has the chosen attributes");
    tour.see(attributeText(chosen[1]));
    tour.seeNo("结果4");

    tour.tap("洗炼一次");
    tour.tap("确定");
    tour.expectSent(request(916).u64(uid).u8(1).u8(5).u8(0).u8(0).u8(0).u8(0).u8(0));
    tour.see("结果1");
    tour.tap("放弃");
    tour.expectSent(request(919).u64(uid));
    tour.seeNo("结果1");
    tour.see(attributeText(chosen[1]));
}

// --- the gems view

void compose(Tour& tour)
{
    const uint64_t stack = data.LookupStoneById(101)->uid;
    carry(tour, "gemBag0", "composeSource");
    tour.expect(tour.see<ScrollNumberPicker>().getvalue() == 5, "it offers as many as sixteen gems make");
    tour.tap("03");
    tour.turn(1);
    tour.tap("02");
    tour.turn(1);
    tour.picture("ready to compose");
    tour.doubleTap("合成");
    tour.expectSent(request(908).u64(stack).u32(6));
    tour.turn(0.3f);
    tour.snapshot("lightning");
    tour.seeToast("合成了2颗2级赤焰石");
    tour.expect(showsText(tour.see("gemBag0"), "10") && showsText(tour.see("gemBag5"), "13"), "both cells have new counts");
    tour.expect(!showsText(tour.see("composeSource"), "1级赤焰石"), "the panel is empty again");
}

void gems(Tour& tour)
{
    tour.enterAsVeteran();
    openWeapons(tour);
    tour.tap("宝石");
    tour.expectSent(907);
    tour.tap("gemBag4");
    tour.see("金元素之力 +10");
    tour.picture("the gems view, with a tip");
    compose(tour);

    carry(tour, "gemBag10", "composeSource");
    tour.see("宝石数量不足");
    tour.picture("too few gems");
    tour.tap("合成");
    tour.expectNotSent(908);
    carry(tour, "composeSource", "gemBag7");
    tour.seeNo("宝石数量不足");

    tour.tap("宝石商店");
    tour.tap("buy 3级赤焰石");
    tour.tap("确定");
    tour.expectSent(request(909).u32(103));
    tour.drag(tour.at("gemBag4"), tour.at("gemBag2"), 0.1f);
    tour.turn(0.2f);
    tour.expect(showsText(tour.see("gemBag22"), "3级赤焰石"), "the shop's bag shows it");
    tour.picture("gem bag in the shop");
    tour.tap("关闭");
    tour.drag(tour.at("gemBag4"), tour.at("gemBag2"), 0.1f);
    tour.turn(0.2f);
    tour.expect(showsText(tour.see("gemBag22"), "3级赤焰石"), "the new stack takes the first empty cell");
    carry(tour, "gemBag21", "composeSource");
    tour.expect(!showsText(tour.see("composeSource"), "10级赤焰石"), "nothing is made of the highest gems");

    tour.tap("装配");
    tour.tap("宝石");
    tour.expectNotSent(907);
}

// --- what the server tells unasked

void wearAShieldWithAGem(Tour& tour)
{
    const uint64_t shield = weaponIn(tour, "weaponBag5");
    tour.tap("weaponBag5");
    tour.tap("镶嵌");
    carry(tour, "gemBag0", "hole0");
    tour.tap("返回");
    tour.expect(data.GetHW(shield)->exAttrValue == 0, "in the bag it gives no life");
    carry(tour, "weaponBag5", "weaponSlot0");
    tour.expect(data.GetHW(shield)->exAttrValue == 150, "worn, it does");
}

void growToForty(Tour& tour)
{
    const auto isThirdSlotOpen = [] {
        return g_PartnerSystem.getPartner(g_PartnerSystem.mainRoleId())->holyWeaponSlots[2].open;
    };
    tour.see("40级开启");
    tour.expect(!isThirdSlotOpen(), "the third slot is shut");
    tour.tap("weaponBag0");
    tour.tap("洗炼");
    tour.seeToast("洗炼在40级开启");
    tour.tap("返回");

    tour.onServer([](sandbox::Visit& visit) { visit.setLevel(40); });
    tour.pass(5);
    tour.seeNo("40级开启");
    tour.see("Lv.40");
    tour.expect(isThirdSlotOpen(), "the level has opened it");
    carry(tour, "weaponBag0", "weaponSlot2");
    tour.picture("the third slot has opened");
}

void receiveGifts(Tour& tour)
{
    const auto give = [&](RewardType type, uint32_t count, uint32_t id) {
        tour.onServer([=](sandbox::Visit& visit) { visit.give(type, count, id); });
    };
    give(RewardType::holyWeapon, 1, 341);
    tour.expect(showsText(tour.see("weaponBag0"), "引星杖"), "the gift takes the first empty cell");
    tour.tap("weaponBag0");
    tour.tap("洗炼");
    give(RewardType::washStone, 3, 0);
    tour.see("洗炼石8");
    tour.tap("关闭");
    tour.tap("宝石");
    give(RewardType::gem, 4, 101);
    tour.expect(showsText(tour.see("gemBag0"), "20"), "the gems have joined their stack");

    for (const uint16_t code : {900, 901}) tour.expectSent(code);
    give(RewardType::partner, 1, 17);
    tour.tap("装配");
    tour.expectSent(901);  // with a new partner the slots are asked again
}

void pushes(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.level = 39; });
    openWeapons(tour);
    wearAShieldWithAGem(tour);
    growToForty(tour);
    receiveGifts(tour);
}

// --- the first visit

void tutorial(Tour& tour)
{
    const auto tapUnderMask = [&](std::string_view what) {
        tour.settle();
        tour.expect(isGuided(), "a mask leads to " + std::string(what));
        tour.tap(what);
    };
    tour.enterAsVeteran([](sandbox::Role& role) {
        for (const int module : {kHolyWeaponModule, 33}) role.modules.erase(module);
    });
    tour.onServer([](sandbox::Visit& visit) { visit.openModule(kHolyWeaponModule); });
    tour.tap("new module");
    tour.turn(2);
    tour.tap("new module");
    tour.settle();
    tour.tap("hole");
    tour.see<ArticaftForge>();
    tour.tap("draw1");
    tour.expectNotSent(902);
    tapUnderMask("draw3");
    admire(tour, "曜夜剑");
    tapUnderMask("装配");
    tapUnderMask("weaponBag0");
    tapUnderMask("镶嵌");

    tour.see("finger");
    tour.turn(0.7f);
    tour.picture("the finger shows the inlay");
    carry(tour, "gemBag0", "hole1");
    tour.expectNotSent(906);
    carry(tour, "gemBag0", "hole0");
    tour.expectSent(906);
    tour.seeNo("finger");
    tapUnderMask("返回");

    tour.see("finger");
    tour.turn(0.7f);
    tour.picture("the finger shows the slot");
    tour.tap("weaponBag0");
    tour.seeNo("镶嵌");
    carry(tour, "weaponBag0", "weaponSlot1");
    tour.expectNotSent(903);
    carry(tour, "weaponBag0", "weaponSlot0");
    tour.expectSent(903);
    tour.seeNo("finger");
    tour.expect(!isTutorialDue() && !GameGuideController::hasMask(), "the tutorial is over");

    tour.command("openmodule 33");
    tour.tap("new module");
    tour.turn(2);
    tour.tap("new module");
    tour.see(getGuideDes(20));
}

}  // namespace

TourParts holyweaponParts()
{
    return {{"holyweapon-forge", forge},   {"holyweapon-wearing", wearing},  {"holyweapon-feeding", feeding},
            {"holyweapon-inlay", inlay},   {"holyweapon-washing", washing},  {"holyweapon-gems", gems},
            {"holyweapon-pushes", pushes}, {"holyweapon-tutorial", tutorial}};
}

}  // namespace desktop
