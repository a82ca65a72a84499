// The team grows: training, gold pills and inheritance.
#include "core/data/PlayerDataProxy.h"
#include "core/text/formatText.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/UIInherit.h"
#include "partner/training/UIListCtrl.h"
#include "sandbox/server/items/items.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr uint32_t kHero = 1, kXuanji = 15, kShipan = 17;

const PlayerPartner& partner(uint32_t id) { return *g_PartnerSystem.getPartner(id); }

void training(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::bag);
    tour.tap("培养");
    tour.expectSent(74);
    for (const char* shown : {"培养 青溪老将", "253/420", "3200银币", "45金币", "批量培养"}) tour.see(shown);
    tour.picture("idle");

    const uint32_t silver = hero().silver;
    const Point train = tour.at("train");
    tour.doubleTap(train);
    tour.expectSent(request(67).u32(kHero).u8(0));
    tour.tap(train);  // a slower finger, after the reply
    for (const uint16_t code : {67, 68, 73}) tour.expectNotSent(code);
    tour.expect(hero().silver == silver - 3200, "one training is paid");
    const EducateValue rolled = partner(kHero).tmpEducateValues;
    for (const char* look : {"返回", "培养"}) tour.tap(look);  // at the bag, and back
    tour.see(formatText(rolled[0] >= 253 ? "+%d" : "%d", int(rolled[0]) - 253));
    tour.seeNo("train");
    tour.picture("result");
    tour.tap("保存");
    tour.expectSent(request(68).u32(kHero));
    tour.seeToast("培养结果已保存");
    tour.see(formatText("%d/420", rolled[1]));

    tour.tap("宗师");
    tour.seeNo("批量培养");
    tour.tap("train");
    tour.expectSent(request(67).u32(kHero).u8(4));
    tour.tap("取消");
    tour.expectSent(request(73).u32(kHero));
    tour.see("train");
    tour.expect(partner(kHero).educateValues == rolled, "the values stay");

    tour.tap("中忍");
    tour.tap("批量培养");
    tour.see("为青溪老将培养十次，花费20金币");
    tour.seeNo("保存");
    tour.picture("before a batch");
    tour.tapTwice("train");
    tour.expectSent(request(69).u32(kHero).u8(1));
    tour.tap(tour.see<UIListCtrl>().toWorld({100, 137}));
    tour.picture("batch");
    tour.tap("保存");
    tour.expectSent(request(70).u32(kHero).u8(2));
    tour.seeToast("所选的培养结果已保存");
    tour.seeNo("属性变化");
    tour.tap("close");
    tour.expect(partner(kHero).educateValues != rolled, "the values are those of the batch");
    tour.see(formatText("%d/420", partner(kHero).educateValues[2]));
}

void goldPills(Tour& tour)
{
    tour.enterAsVeteran();
    tour.onServer([](sandbox::Visit& visit) { sandbox::takeItems(visit, 1501, 7); });  // one is left
    pressButton(tour, MainButton::bag);
    tour.tap("秘药");
    tour.see("二转 5/6");
    tour.picture("first group");
    tour.tap("pill 1");
    tour.seeToast("这一转的秘药已经服满了");

    tour.doubleTap("pill 2");
    tour.expectSent(request(71).u32(kHero).u8(0).u8(0).u8(1).u8(5));
    tour.seeToast("服用成功");
    tour.see("二转 6/6");
    tour.see("武力 +153");

    tour.tap("pill 6");
    tour.seeToast("VIP6开启此功能");
    const uint32_t gold = hero().gold;
    tour.tap("pill 3");
    tour.picture("for gold");
    tour.tap("确定");
    tour.expectSent(request(71).u32(kHero).u8(1).u8(0).u8(2).u8(4));
    tour.seeToast("服用成功");
    tour.expect(hero().gold == gold - 12, "the pill is paid");

    tour.tap("紫电");
    tour.tap("pill 4");
    tour.expectSent(request(71).u32(kHero).u8(0).u8(2).u8(3).u8(1));
    tour.seeToast("服用成功");
    tour.see("四转 2/4");
    tour.picture("third group");
}

void inheritance(Tour& tour)
{
    tour.enterAsVeteran();
    tour.command("addpartner 17");
    pressButton(tour, MainButton::role);
    tour.tap("inherit 玄机");
    tour.see("请选择接受传承的伙伴");
    tour.picture("choosing");
    const Point first = tour.at("head of 青岚");
    tour.drag(first + Point{200, 0}, first + Point{150, 130});  // it ends outside the list
    tour.tap("head of 石磐");
    tour.see("Lv.20");
    tour.see("+104");
    tour.tap("inherit");
    tour.see("和3150阅历");
    tour.tap("取消");
    tour.settle();
    tour.expectNotSent(250);

    const auto tick = [&](const char* kind) { tour.tap(tour.see(kind).toWorld({0, 0})); };
    tick("pill");
    tick("gold");
    tour.see("Lv.31");
    tour.see("+208");
    tour.picture("target");
    tour.tap("inherit");
    tour.see("240金币");
    tour.picture("question");
    tour.tap("确定");
    tour.expectSent(request(250).u32(kXuanji).u32(kShipan).u8(1));
    tour.seeToast("传承成功");
    tour.expect(!UIInherit::live(), "the window is closed");
    tour.see("已传承");
    tour.expect(partner(kShipan).level == 31 && partner(kShipan).educateValues == partner(kXuanji).educateValues,
                "the heir has level and training");
    tour.expect(partner(kShipan).goldPills.GetGoldPillSumValue(1) == partner(kXuanji).goldPills.GetGoldPillSumValue(1),
                "and the pills");
}

}  // namespace

TourParts trainingParts()
{
    return {{"partner-training", training}, {"partner-pills", goldPills}, {"partner-inheritance", inheritance}};
}

}  // namespace desktop
