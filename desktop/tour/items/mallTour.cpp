// The gold mall: buying up to a limit, countdowns, a new day, and the sheet that can be filtered.
#include "core/text/Language.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "items/bag/PlayerItemsManager.h"
#include "items/mall/MallData.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

void buy(Tour& tour, uint16_t sheet, uint32_t goods)
{
    tour.tap(formatText("buy%u", goods));
    tour.tap("确定");
    tour.expectSent(request(1018).u16(sheet).u32(goods));
    tour.seeToast("购买成功");
}

void mall(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::mall);
    tour.see("8800");
    tour.picture("the first sheet");

    const uint32_t chests = g_ItemsManager.getNumByItemId(1802);
    buy(tour, 1, 101);
    buy(tour, 1, 101);
    tour.see("8700");
    tour.see(text(2109));
    tour.seeNo("buy101");
    tour.expect(g_ItemsManager.getNumByItemId(1802) == chests + 2, "both chests lie in the bag");
    tour.picture("sold out");

    tour.seeNo("buy104");
    tour.pass(300);
    buy(tour, 1, 104);
    tour.see("goods103");
    tour.pass(300);
    tour.seeNo("goods103");
    tour.see(text(8201, "55"));
    tour.picture("the countdowns have ended");

    tour.command("nextday");
    tour.expect(tour.at("buy103").x < tour.at("buy101").x, "what is back comes first, and the limit is free again");

    tour.tap("珍品");
    tour.expectSent(request(46).u8(2).u8(2));
    tour.expect(g_MallData.sheetsWithNews.empty(), "its news have been seen");
    tour.see(text(8204, 7));
    tour.see(text(8209, 3));
    tour.picture("the second sheet");
    buy(tour, 2, 201);
    tour.drag(tour.at("goods204") + Point{0, 10}, tour.at("goods201") + Point{0, 10});
    tour.see("buy205");
    tour.turn(1);
    tour.picture("its end");

    tour.tap("换购");
    tour.see("goods9901");
    tour.picture("goods for items");
    tour.tap("mChkpack");
    tour.seeNo("goods9901");
    const uint32_t iron = g_ItemsManager.getNumByItemId(1002);
    buy(tour, 99, 9902);
    tour.expect(g_ItemsManager.getNumByItemId(1002) == iron - 6, "it was paid with iron");
    tour.tap("mBtnexit");
    tour.seeNo("换购");
}

void conditions(Tour& tour)
{
    tour.enterAsVeteran();
    pressButton(tour, MainButton::mall);
    tour.tap("福利");
    for (const char* reason : {"限30级及以下", "00:15:00后开售", "2天后开售"}) tour.see(reason);
    for (const char* button : {"buy302", "buy303", "buy304"}) tour.seeNo(button);
    tour.picture("for members, beginners and those who wait");
    buy(tour, 3, 301);
    tour.pass(900);
    buy(tour, 3, 303);
    tour.tap("mBtnexit");

    tour.command("skip 189080");
    pressButton(tour, MainButton::mall);
    tour.tap("福利");
    tour.seeNo("buy304");
    tour.pass(20);
    buy(tour, 3, 304);
}

}  // namespace

TourParts mallParts() { return {{"items-mall", mall}, {"items-mall-conditions", conditions}}; }

}  // namespace desktop
