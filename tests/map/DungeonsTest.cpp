// The copy panels and the sweep when the server is slow or says no.
#include "Components/buttons/UICheckBox.h"
#include "Components/lists/PagedStrip.h"
#include "Components/lists/ScrollNumberPicker.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Notifications.h"
#include "map/dungeons/CopyPanel.h"
#include "map/dungeons/CopyScorePanel.h"
#include "sandbox/server/PracticeServer.h"
#include "tests/InWorld.h"

using namespace zav;
using sandbox::Visit;

namespace {

TEST(CopyPages, ReachToTheFirstLockedCopy)
{
    struct Case {
        int open, configured, onAPage, pages;
    };
    for (Case c : {Case{10, 15, 10, 2}, {10, 20, 10, 1}, {0, 0, 10, 1}, {0, 10, 10, 1}, {9, 30, 8, 2}, {3, 12, 10, 1}})
        EXPECT_EQ(CopyPanel::pagesFor(c.open, c.configured, c.onAPage), c.pages) << c.open << " of " << c.configured;
}

using Copies = InWorld;

TEST_F(Copies, OnlyOneIsEnteredUntilTheServerRefuses)
{
    openNormalCopies();
    see("野狼坡");
    server().beSilent();
    tap("野狼坡");
    tap("红叶谷");
    expectSent(request(11).u32(104).u32(104));
    onServer([](Visit& visit) { visit.refuse(11, 9); });
    seeToast("今日进入次数已用完");
    tap("红叶谷");
    expectSent(request(11).u32(106).u32(106));
}

TEST_F(Copies, VigourComesBackWithTimeUpToItsLimit)
{
    const auto& vigour = PlayerDataProxy::getPlayer().phyPower;
    onServer([](Visit& visit) { visit.set(&sandbox::Role::vigour, 0); });
    command("skip 2700");
    EXPECT_EQ(vigour, 5);
    command("skip 900");  // what was left over counts
    EXPECT_EQ(vigour, 10);
    command("skip 200000");
    EXPECT_EQ(vigour, 200);
}

TEST_F(Copies, TheElitePanelWaitsForTheListOfTheChosenTown)
{
    tolerate("未找到副本");
    openEliteCopies(1);
    see("竹林小径·精英");
    server().beSilent();
    tap("青溪镇");
    tap("驼铃城");
    tap("竹林小径·精英");  // where he expects one of the desert
    expectNotSent(11);
    onServer([](Visit& visit) {
        visit.refuse(20, 1);  // the town before
        visit.send(20).u16(0).u32(1).u8(eliteCopy).u8(0).u8(0);
        visit.send(20).u16(0).u32(2).u8(normalCopy).u8(0).u8(0);
    });
    tap("刷新");
    tap("扫荡");
    seeNo("确定");
    see("竹林小径·精英");

    onServer(
        [](Visit& visit) { visit.send(20).u16(0).u32(2).u8(eliteCopy).u8(2).u32(777).u8(3).u8(2).u32(203).u8(1).u8(2).u8(3); });
    see("黄沙古道·精英");
    seeNo("刷新");  // the fourth needs a higher VIP level
    tap("扫荡");
    see("需要体力：10");
}

TEST_F(Copies, ADoubleTapPaysOneReset)
{
    openEliteCopies(1);
    tap("刷新");
    settle();
    tap(see<CheckBox>().toWorld({}));
    tap("确定");
    expectSent(29);
    settle();
    doubleTap("刷新");
    expectSent(29);
    EXPECT_EQ(PlayerDataProxy::getPlayer().gold, 8800u - 20 - 40);
}

TEST_F(Copies, AClearedOneCanBeSweptWhateverStandsFirst)
{
    server().beSilent();
    openNormalCopies();
    onServer([](Visit& visit) {
        visit.send(20).u16(0).u32(1).u8(normalCopy).u8(2).u32(104).u8(0).u8(0).u32(101).u8(3).u8(0).u8(0);
    });
    tap("扫荡");
    see("次数设置");
}

TEST_F(Copies, ANewDayLeavesThePageThatHeReads)
{
    openNormalCopies();
    see("野狼坡");
    expectSent(20);
    see<PagedStrip>().turnTo(1);
    command("nextday");
    expectSent(20);
    EXPECT_EQ(see<PagedStrip>().page(), 1);

    see<PagedStrip>().turnTo(0);
    server().beSilent();
    engine::post(kNewDay);
    tap("野狼坡");  // the new list is long in coming
    expectSent(11);
}

TEST_F(Copies, TheScoreCountsUpInTheSameTimeOnASlowPhone)
{
    PopUpManager::addPopUp(engine::make<CopyScorePanel>(PSVRCopyScore{.attackScore = 47, .defenceScore = 38}));
    pass(2);  // two frames
    EXPECT_TRUE(sees("085"));
}

struct Sweep : InWorld {
    void report(int runs)
    {
        onServer([=](Visit& visit) {
            Request& out = visit.send(27);
            out.u16(0).u8(unsigned(runs)).u32(101).u8(3).u32(5);
            sandbox::writeRewards(out, {{.type = uint8_t(RewardType::silver), .count = 70}});
            sandbox::writeRewards(out, {});
        });
    }
};

TEST_F(Sweep, StopsOnceWhenNobodyWatches)
{
    open("sweep");
    tap("开始");
    see("停止");
    engine::post("APP_DID_ENTER_BACKGROUND");
    engine::post("APP_DID_ENTER_BACKGROUND");
    expectSent(28);

    server().beSilent();
    tap("开始");
    tap("close");
    settle();
    expectSent(28);
}

TEST_F(Sweep, RunsAsLongAsReportsComeAndCanBeStopped)
{
    open("sweep");
    server().beSilent();
    tap("开始");
    report(1);
    see("停止");
    onServer([](Visit& visit) { visit.send(26).u16(0).u8(3); });  // its reply comes late
    report(2);
    see("140");
    EXPECT_EQ(see<ScrollNumberPicker>().getvalue(), 1);

    turn(0.3f);  // sooner it would be the second of two quick taps on the start
    for (int sweeps = 0; sweeps < 2; ++sweeps) {
        tap("停止");
        expectSent(28);
        onServer([](Visit& visit) { visit.refuse(28, 1); });
        see("开始");
        report(3);  // yet it goes on
    }
}

TEST_F(Sweep, OnlyOneThatIsAcceptedWipesWhatTheLastHasBrought)
{
    open("sweep");
    server().beSilent();
    tap("开始");
    onServer([](Visit& visit) { visit.send(26).u16(0).u8(3); });
    report(1);
    onServer([](Visit& visit) { visit.refuse(27, 1); });
    tap("开始");
    onServer([](Visit& visit) { visit.refuse(26, 1); });
    seeToast("现在无法扫荡，请检查背包");
    see("70");
    tap("开始");
    pass(20);  // its reply is given up
    see("开始");
    report(1);
    see("70");
    onServer([](Visit& visit) { visit.send(26).u16(0).u8(3); });
    report(2);
    see("140");
}

TEST_F(Sweep, IsIdleAgainAfterARefusalOrAnError)
{
    open("sweep");
    server().beSilent();
    tap("开始");
    expectSent(request(26).u8(0).u32(101).u8(3).u8(0));
    onServer([](Visit& visit) { visit.refuse(26, 1); });
    seeToast("现在无法扫荡，请检查背包");

    tap(see<CheckBox>().toWorld({}));
    tap("开始");
    expectSent(request(26).u8(0).u32(101).u8(3).u8(1));
    onServer([](Visit& visit) {
        visit.send(26).u16(0).u8(2);
        visit.refuse(27, 2013);
    });
    seeToast("体力不足");
    see("开始");
    EXPECT_EQ(see<ScrollNumberPicker>().getvalue(), 2);
    EXPECT_TRUE(logged("扫荡出错，错误码：2013"));
}

}  // namespace
