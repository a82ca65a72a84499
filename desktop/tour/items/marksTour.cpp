// Marks: hunting them, exchanging fragments for them, wearing and merging them.
#include "Components/questions/UIYesNoMsg.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/taskSteps.h"
#include "items/marks/MarkCell.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/UIMarkHunt.h"
#include "items/marks/UIMarkTips.h"
#include "map/tasks/DialogPanel.h"
#include "sandbox/server/Visit.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr uint32_t kMarkMaster = 1006;
const PlayerMarksManager& marks = g_PlayerMarksManager;

uint64_t uidIn(Tour& tour, std::string_view cell) { return tour.see<MarkCell>(cell).uid(); }

void carry(Tour& tour, std::string_view from, std::string_view to) { tour.drag(tour.at(from), tour.at(to)); }

void huntByHand(Tour& tour)
{
    tour.see("碎片:58");
    tour.picture("the hunt");
    tour.tap("host3");
    tour.expectNotSent(113);

    tour.tap("流水印");
    tour.expectSent(114);
    tour.expect(marks.getBagMarksNum() == 8, "the mark lies in the bag");
    tour.tap("咒印碎片");
    tour.see("碎片:59");
    tour.tap("残破印");
    tour.expectSent(115);
    tour.see("银+600");
    tour.seeNo("残破印");
    tour.turn(2);

    const uint32_t silver = PlayerDataProxy::getPlayer().silver;
    tour.tap("host2");
    tour.expectSent(request(113).u8(2));
    tour.see("获得");
    tour.expect(PlayerDataProxy::getPlayer().silver == silver - 1200 && marks.hunt.bag().size() == 1, "one draw was paid");
    tour.picture("a draw");

    tour.tap("召唤");
    tour.picture("calling up a host");
    tour.tap("确定");
    tour.expectSent(request(130).u8(4));
    tour.see("踏云师");
    tour.see("8680");
    tour.seeNo("召唤");
}

void huntAtOnce(Tour& tour)
{
    while (marks.hunt.bag().size() < MarkHunting::kBagSize) {
        if (marks.hunt.hosts().at(MarkHunting::kLastHost).isLit) {
            tour.tap("host5");
            tour.expectSent(113);
            continue;
        }
        tour.tap("一键封印");
        tour.expectSent(116);
        tour.waitUntil("all draws were shown", [] { return !marks.hunt.isBusy(); });
        tour.seeToast(text(marks.hunt.hosts().at(MarkHunting::kLastHost).isLit ? 12559 : 12551));
    }
    tour.picture("a full hunt bag");
    tour.tap("一键封印");
    tour.seeToast(text(12551));
    tour.expectNotSent(116);

    tour.see("残破印");
    tour.tap("一键卖出");
    tour.expectSent(118);
    tour.seeNo("残破印");

    tour.tap(tour.at("自动合成") - Point{33, 0});
    tour.tap("一键拾取");
    tour.expectSent(117);
    tour.expectSent(request(127).u8(1));
    tour.expect(marks.getBagMarksNum() < 8, "what was picked up is merged");
}

void exchange(Tour& tour)
{
    const uint32_t fragments = marks.fragments();
    tour.tap("兑换");
    tour.picture("the exchange");
    tour.tap(tour.at("惊雷印") - Point{42, 12});
    tour.see("惊雷印 Lv.1");
    tour.picture("what a mark does");
    tour.tap("咒印兑换");
    tour.seeNo("惊雷印 Lv.1");

    tour.tap("exchange501");
    tour.tap("确定");
    tour.expectSent(request(128).u32(501));
    tour.seeToast(text(12565));
    tour.expect(marks.fragments() == fragments - 12, "the fragments are spent");

    tour.command("setfragments 90");
    tour.drag(tour.at("月影印"), tour.at("烈火印"));
    tour.turn(0.2f);
    tour.tap("exchange802");
    tour.tap("确定");
    tour.seeToast(text(12567));
    tour.command("setfragments 0");
    tour.tap("exchange802");
    tour.seeToast(text(12537));
    tour.tap("close");
}

void hunt(Tour& tour)
{
    tour.enterAsVeteran();
    chooseAt(tour, kMarkMaster, "猎取咒印");
    tour.expect(!DialogPanel::live(), "the dialogue has made way for the hunt");
    huntByHand(tour);
    huntAtOnce(tour);
    exchange(tour);
    tour.tap(tour.at("咒印背包") + Point{0, 30});
    tour.see("markBag0");
    tour.expect(!UIMarkHunt::live(), "the hunt has made way for the mark tab");

    tour.tap("返回");
    tour.see("碎片:0");
    tour.picture("the partner list leads to both");
    tour.tap("兑换");
    tour.see("咒印兑换");
}

void wearAndMove(Tour& tour)
{
    tour.see("印力:540");
    tour.picture("the mark tab");
    tour.tap("markBag6");
    tour.see("(吞噬经验印解锁)");
    tour.picture("a mark in the bag");
    tour.tap("markBag5");
    tour.see(text(12585, 431, 31));

    const uint64_t rock = uidIn(tour, "markBag0");
    tour.doubleTap("markBag0");
    tour.expectSent(119);
    tour.expect(uidIn(tour, "slot2") == rock && uidIn(tour, "markBag0") == 0, "it is worn in the first free slot");
    tour.see("印力:570");
    tour.doubleTap("markBag1");
    tour.seeToast(text(12550));
    carry(tour, "markBag2", "slot7");
    tour.seeToast(text(3023));

    carry(tour, "slot2", "slot5");
    tour.expectSent(125);
    carry(tour, "slot5", "markBag15");
    tour.expectSent(120);
    carry(tour, "markBag15", "markBag9");
    tour.expectSent(request(121).u64(rock).u8(15).u8(9));
    tour.expect(uidIn(tour, "markBag9") == rock && uidIn(tour, "slot5") == 0, "it has come round");

    tour.onServer([](sandbox::Visit& visit) { visit.role().level = 55; });
    tour.pass(1);
    tour.seeNo("Lv.55");
}

void merge(Tour& tour)
{
    tour.turn(2);  // until the new fighting power has floated away
    carry(tour, "markBag5", "slot3");
    tour.see(text(12556, 431));
    tour.see(text(12557, 2));
    tour.picture("merging");
    tour.tap("确定");
    tour.expectSent(124);
    tour.expect(marks.getMarkByUId(uidIn(tour, "slot3"))->level == 2 && uidIn(tour, "markBag5") == 0, "as it was foretold");
}

void putAside(Tour& tour)
{
    for (int page = 0; page < 12 && !tour.sees("扩展背包"); ++page) {
        tour.drag(tour.at("slot2") - Point{35, 0}, tour.at("slot6"));
        tour.turn(0.2f);
    }
    tour.see("扩展背包");
    const uint64_t vine = uidIn(tour, "markBag1");
    tour.doubleTap("markBag1");
    tour.expectSent(request(131).u64(vine).u32(0).u8(1));
    carry(tour, "slot1", "slot4");
    tour.expect(uidIn(tour, "slot4") == vine, "it moves inside the extension bag");
    tour.picture("the extension bag");
    tour.doubleTap("slot4");
    tour.expectSent(132);
    tour.expect(uidIn(tour, "markBag0") == vine, "it is back in the bag");

    carry(tour, "markBag6", "slot0");
    tour.see("[满级惊雷印]");
    tour.picture("a warning");
    tour.tap("取消");
    tour.expectNotSent(124);
}

void markTab(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::marks);
    tour.tap("青溪老将");
    wearAndMove(tour);
    merge(tour);
    putAside(tour);

    tour.tap("一键合成");
    tour.picture("merging all");
    tour.tap("确定");
    tour.expectSent(request(127).u8(0));
    tour.seeToast(text(12564, "惊雷印"));
    tour.tap("一键合成");
    tour.seeToast(text(12543));
    tour.tap("猎印");
    tour.see("host1");
    tour.seeNo("markBag0");
}

}  // namespace

TourParts marksParts() { return {{"items-mark-hunt", hunt}, {"items-mark-tab", markTab}}; }

}  // namespace desktop
