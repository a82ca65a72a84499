// The team: recruiting, the formation, and the role window.
#include "Components/pictures/UIIcon.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/swipe.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/role/UIRolePartner.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/team/UIRolePartnerList.h"
#include "sandbox/server/Role.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/partner/Team.h"

namespace desktop {

using namespace engine;
using namespace zav;

namespace {

constexpr uint16_t kNearRecruiter = 23;  // on the town's street

// Of the node with this name, what is called so or shows this text.
Node& partOf(Tour& tour, const std::string& whole, const std::string& part)
{
    tour.settle();
    Node* found = findNode(&tour.see(whole), [&](Node& node) {
        const std::string* text = Player::textOf(node);
        return node.isShown() && (node.name() == part || (text && *text == part));
    });
    tour.expect(found != nullptr, whole + " shows " + part);
    return *found;
}

void askRecruiter(Tour& tour)
{
    tour.tap("招募使");
    tour.waitFor("招募伙伴");
    tour.tap("招募伙伴");
}

void recruit(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.x = kNearRecruiter;
        role.silver = 150'000;
    });
    askRecruiter(tour);
    tour.see("伙伴:8/20");
    tour.expectSent(72, 2);  // after the list, and now
    tour.picture("the recruiter");
    tour.tap(partOf(tour, "recruit 19", "招募"));
    tour.expectNotSent(64);  // his prestige is a level away
    tour.tap(partOf(tour, "recruit 18", "help"));
    tour.see("召来暴雨，攻击敌方全体");
    tour.picture("a skill");

    tour.doubleTap(partOf(tour, "recruit 18", "招募").toWorld({10, 5}));
    tour.expectSent(request(64).u32(18));
    tour.seeNo("召来暴雨，攻击敌方全体");
    partOf(tour, "recruit 18", "已招募");
    tour.see("伙伴:9/20");
    tour.see("flash");
    tour.turn(0.3f);
    tour.picture("recruited");

    swipe(tour, tour.at("recruit 18"), -80);
    tour.expect(partOf(tour, "recruit 17", "银币:80000").color() == kRed, "what he can no longer pay is red");
    tour.tap(partOf(tour, "recruit 17", "招募"));
    tour.seeToast("银币不足");
    tour.picture("the second page");

    tour.tap("队形");
    tour.see("partner 18");
}

void formation(Tour& tour)
{
    tour.enterAsVeteran();
    const uint32_t power = PlayerDataProxy::getPlayer().power;
    const auto standsOn = [](int cell) { return g_MyPhalanxs.getDefaultPhalanx()->cells[size_t(cell)].partnerId; };
    const auto carry = [&](const char* from, const char* to) { tour.drag(tour.at(from), tour.at(to)); };
    pressButton(tour, MainButton::formation);
    tour.see("52级开启");
    tour.picture("the formation");

    touchBegan(0, tour.at("partner 15"));
    touchMoved(0, tour.at("cell 4") + Point{-30, -12});
    tour.snapshot("carrying a partner");
    touchEnded(0, tour.at("cell 4"));
    tour.settle();
    tour.expectSent(request(85).u8(1).u32(15).u8(4));
    tour.expect(standsOn(4) == 15 && PlayerDataProxy::getPlayer().power > power, "he stands there and adds to the power");

    carry("partner 14", "cell 3");
    tour.seeToast("上阵人数已满");
    carry("partner 14", "cell 4");
    tour.expect(standsOn(4) == 14 && g_PartnerSystem.getPartner(15)->phalanxId == 0, "one has replaced the other");
    carry("partner 14", "cell 3");
    tour.expectSent(request(84).u8(1).u32(14).u8(3));
    carry("partner 14", "cell 8");
    tour.seeToast("这个站位还没有开启");
    carry("partner 14", "partner 15");
    tour.expectSent(request(86).u8(1).u32(14));
    tour.expect(standsOn(3) == 0, "he is back in the list");
    carry("partner 1", "partner 15");
    tour.seeToast("主角必须留在阵上");
    tour.tap("partner 12");
    tour.tap("partner 1");
    tour.seeNo("铁山");
    tour.see("武忍·青溪老将");
    tour.pass(4);
    tour.picture("a name");

    tour.command("setplayerlevel 52");
    tour.see("达到52级，又有新的站位可以使用了");
    tour.expect(!UIPhalanx::live(), "the card has closed the window");
    tour.picture("a new cell");
    tour.tap("点击这里，马上布阵");
    tour.see("56级开启");
    tour.seeNo("52级开启");
}

void roleWindow(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) { role.x = kNearRecruiter; });
    const auto worn = [&](const char* cell) { return tour.see<UIIcon>(cell).itemId(); };
    for (const auto& [button, name] : {std::pair{MainButton::marks, "the list for marks"},
                                       {MainButton::strengthen, "the list for strengthening"},
                                       {MainButton::role, "the list"}}) {
        pressButton(tour, button);
        tour.picture(name);
    }
    swipe(tour, tour.at("小桃"), -80);
    tour.see("月影");
    swipe(tour, tour.at("月影"), 80);
    tour.tap("青溪老将");
    tour.see("Lv.50");
    tour.seeNo("离队");
    tour.picture("the role page");

    tour.tap("body 4");
    tour.expectSent(30);
    tour.expect(worn("body 4") == 2502, "the better ring is put on");
    tour.doubleTap("body 4");
    tour.expectSent(31);
    tour.drag(tour.at("body 1"), tour.at("body 2") + Point{300, -60}, 0.3f, 0.25f);
    tour.expectSent(31);
    tour.expect(worn("body 4") == 0 && worn("body 1") == 0, "ring and helmet are off");
    tour.pass(4);  // the change of his power floats away

    swipe(tour, tour.at("职业"), -60);
    tour.expect(g_PartnerSystem.shownPartnerId == 13, "the strongest on the formation comes next");
    tour.tap(partOf(tour, "page 13", "help"));
    tour.see("对同一个敌人连续斩击三次");
    tour.picture("a skill");

    tour.tap("整理");  // a button closes it too
    tour.seeNo("对同一个敌人连续斩击三次");
    tour.tap("查看");
    tour.expectSent(request(760).u32(13));
    tour.see("12%");
    tour.picture("the properties");
    tour.tap(partOf(tour, "properties", "help"));
    tour.see("蓄满以后施放技能");
    tour.picture("what they mean");
    swipe(tour, tour.at("职业"), -60);
    tour.expectSent(request(760).u32(11));
    tour.see("11%");

    tour.tap("离队");
    tour.picture("the question");
    tour.tap("确定");
    tour.expectSent(request(65).u32(11));
    tour.see("Lv.50");
    tour.expect(g_PartnerSystem.shownPartnerId == 1, "the hero takes his place");
    tour.tap("返回");
    tour.seeNo("详细属性");
    tour.tap("返回");
    tour.see("50级");
    tour.seeNo("小桃");
    tour.tap("close");

    foldMenu(tour);
    tour.pass(4);
    askRecruiter(tour);
    swipe(tour, tour.at("recruit 18"), -80);
    partOf(tour, "recruit 11", "等级:46");
    tour.picture("one who has left");
    tour.tap("归队");
    tour.expectSent(request(66).u32(11));
    tour.see("已归队");
    tour.see("伙伴:8/20");
}

}  // namespace

TourParts teamParts() { return {{"partner-recruit", recruit}, {"partner-formation", formation}, {"partner-role", roleWindow}}; }

}  // namespace desktop
