// The arena and the boss maps where the journeys do not reach: messages at awkward moments, refusals, and the edges of the
// texts.
#include "Components/buttons/UICheckBox.h"
#include "Components/windows/LoaderManager.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/base/Scheduler.h"
#include "fight/arena/ArenaData.h"
#include "fight/arena/ArenaLayer.h"
#include "fight/arena/HeroRankingLayer.h"
#include "fight/boss/BossFightController.h"
#include "fight/boss/BossView.h"
#include "mainui/chat/ChatLayer.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"

#include <algorithm>

using namespace zav;
using namespace engine;
using sandbox::Visit;

namespace {

struct Pushed : InWorld {
    static PlayerVO& hero() { return PlayerDataProxy::getPlayer(); }
    void push(Request&& packet)
    {
        server().push(*packet.packet());
        letReact();
    }
};

// --- the arena

struct Arena : Pushed {
    static ARENA_BASE_INFO& info() { return g_ArenaData.baseInfo; }
    void SetUp() override
    {
        InWorld::SetUp();
        askForStanding();
    }
    void askForStanding()
    {
        ArenaData::enter();
        settle();
        expectSent(150);
    }
    void pushChallenger() { push(Request(157, 0).u64(1).text("甲").text("").u32(1).u8(9).u32(8).u32(900)); }
};

TEST_F(Arena, CountsRealSecondsAndWordsTheRewardByThem)
{
    struct Case {
        uint32_t seconds;
        std::string words;
        bool hasChest;
    };
    const Case cases[] = {
        {172801, text(11025), false}, {172799, text(11026), false}, {86399, "23:59:59", false}, {0, "24:00:00", true}};
    setTimeScale(2);
    for (const Case& one : cases) {
        turn(0.5f);  // between two ticks
        info().rewardTaken = true;
        info().rewardSeconds = Deadline::in(one.seconds);
        see(one.words);
        EXPECT_EQ(sees("arenabox"), one.hasChest) << one.seconds;
    }
    settle();  // it has asked for the new day's standing
    info().cdSeconds = Deadline::in(60);
    pass(10);
    see("冷却00:50");
    see(text(11027));
    setTimeScale(1);
}

TEST_F(Arena, TheWaitForTheNextChallengeEndsWhileThePlayerIsAway)
{
    tap("challenge6");
    desktop::finishBattle(*this);
    waitOutToast();
    see("清除");
    for (int time = 0; time < 2; ++time) goToBackground(300);
    timesSent(153);
    tap("challenge5");
    expectSent(153);
}

TEST_F(Arena, ShortensThePowerSoonerAfterAChange)
{
    onServer([](Visit& visit) { visit.set(&sandbox::Role::power, 99'999); });
    see("战力:9万");
    askForStanding();
    see("战力: 99999");
}

TEST_F(Arena, ARowKeepsItsRankWhenTheListsChangeUnderIt)
{
    const uint64_t lostDefence = info().records.at(1).reportId;
    server().beSilent();
    push(Request(155, 0).u32(7).u8(0).u8(0));
    tap("你战败了");
    expectSent(request(158).u64(lostDefence));

    const Point head = at("challenge3");
    tap(head);
    expectSent(request(153).u32(3));
    turn(2.5f);
    tap(head);
    expectNotSent(153);
    turn(0.5f);
    tap(head);
    expectNotSent(153);  // the first may still be answered
    turn(18);
    tap(head);
    expectSent(153);
}

TEST_F(Arena, WhatComesUnderTheRankingWaitsForItsClosing)
{
    tap("英雄榜");
    ArenaData::CmdHeroRank();  // the second takes the place of the first
    settle();
    pushChallenger();
    expectNotSent(150);
    tap("close");
    expectSent(150);
    seeNo("趋势");

    tap("英雄榜");
    tap("close");
    expectNotSent(150);

    tap("英雄榜");
    pushChallenger();
    onServer([](Visit& visit) { sandbox::moveHero(visit, 2); });
    desktop::waitForMap(*this, 2);
    expectNotSent(150);
    seeNo("竞技场");
}

TEST_F(Arena, LeavesTheFiguresAwayForItsSuccessor)
{
    tap("close");
    askForStanding();
    EXPECT_TRUE(ArenaLayer::live());
    EXPECT_FALSE(g_MapScene->getHeroView());
    tap("close");
    settle();
    EXPECT_TRUE(g_MapScene->getHeroView());
}

TEST_F(Arena, AClaimRenewsTheWelfareListThoughItsWindowHasClosed)
{
    timesSent(163);
    ArenaData::CmdRewardOfArena();
    seeToast(text(12386));
    expectSent(163);
    seeNo("arenabox");
    seeNo("使用点金");
}

TEST_F(Arena, RefusalsAreToldAndChangeNothing)
{
    struct Case {
        uint16_t code, result;
        int textId;
    };
    for (const Case& one : {Case{151, 1, 12387}, {153, 1, 0}, {154, 1002, 1006}, {154, 1, 0}, {156, 1, 0}, {158, 1, 12390}}) {
        push(Request(one.code, 0).u16(one.result));
        one.textId ? seeToast(text(one.textId)) : seeNo("toast");
    }
    see("arenabox");
    expectNotSent(150);

    info().leftChallenges = 0;
    tap("challenge6");
    seeToast(text(20014));
    info().boughtCount = 10;
    tap("购买");
    seeToast(text(20012));
}

TEST_F(Arena, TheSecondChallengeIsOfferedAtItsOwnPrice)
{
    server().beSilent();
    for (const char* price : {"5金币", "10金币"}) {
        tap("购买");
        see(price);
        tap("确定");
        push(Request(154, 0).u16(0).u8(0));
        waitOutToast();
    }
}

// --- the boss

struct WorldBoss : Pushed {
    static const BossWorldInfo& info() { return g_bossFightController.getBossInfo(); }
    static RankInfo heroAt(uint8_t rank, uint32_t damage) { return {rank, std::stoull(hero().id), hero().name, damage, 1234}; }

    // The server puts him there unasked, as after a login.
    void SetUp() override
    {
        InWorld::SetUp();
        onServer([](Visit& visit) { sandbox::moveHero(visit, 301); });
        desktop::waitForMap(*this, 301);
        pass(5);
    }
    void pushState(uint32_t leftTime, uint32_t rebornTime, uint8_t rebirthsLeft = 3, uint32_t hp = 29)
    {
        server().beSilent();
        push(
            Request(510, 0).u32(2010).u32(hp).u32(100).u16(7).u32(leftTime).u8(0).u8(0).u8(0).u32(rebornTime).u8(rebirthsLeft));
    }
    void pushRanking(const std::vector<RankInfo>& lines)
    {
        push(Request(513, 0).u8(lines.size()).list(lines, [](Request& out, const RankInfo& line) {
            out.u8(line.rank).u64(line.playerId).text(line.name).u32(line.damage).u16(line.percent);
        }));
        turn(0.6f);
    }
    void attack()
    {
        g_MapScene->autoNPCFight();
        waitUntil("he attacks", [] { return MapDataProxy::getInstance()->isInFight; });
        settle();
    }
};

TEST_F(WorldBoss, ANewStateReplacesTheDisplayAndBringsThePrices)
{
    pushState(0, 20, 1);
    EXPECT_EQ(g_MapScene->getModeLayer()->children().size(), 1u);
    see("30/100");
    see("花费40金币");
    pushState(0, 20, 0);
    see(text(4019));
    tap("轮回重生");
    seeToast(text(4020));
    g_bossFightController.clearRebornCD(1);
    see("立即复活");
    g_bossFightController.clearRebornCD(3);
    seeNo("立即复活");

    push(Request(512, 0).u32(3'000'000'000).u32(4'000'000'000));
    see("3000000000/4000000000");
    push(Request(512, 0).u32(uint32_t(-5)).u32(0));
    see("0/0");
    pushState(2, 0);
    see("BlockLine");
    pushState(1, 0);
    EXPECT_FALSE(sees("BlockLine"));
}

TEST_F(WorldBoss, TheWaitsEndWhileThePlayerIsAway)
{
    pushState(300, 290);
    see("BlockLine");
    goToBackground(295);
    pass(1);
    see("00:04");
    seeNo("立即复活");
    pass(4);
    seeNo("BlockLine");
}

TEST_F(WorldBoss, TheRankingHasARowForEachOfTheBestThree)
{
    pushState(0, 0);
    pushRanking({{1, 11, "甲", 900}, {2, 12, "乙", 800}, {3, 13, "丙", 700}, heroAt(0, 100)});
    pushRanking({heroAt(1, 5000), {2, 14, "丁", 2000}, {3, 11, "甲", 950}, {4, 12, "乙", 800}, heroAt(0, 5000)});
    EXPECT_GT(at("1 青溪老将").y, at("2 丁").y);
    EXPECT_GT(at("2 丁").y, at("3 甲").y);
    seeNoPart("乙");
    seeNoPart("丙");
    EXPECT_EQ(std::ranges::count(texts(), "5000"), 2) << "in his row and in his own line";
    pushRanking({{1, 15, "一二三四五六七", 32'120'000}});
    EXPECT_LT(see("1 一二三四五六七").bounds().right(), see("3212万").bounds().left());
    see("2 丁");  // whom it does not name stays

    pushRanking({{1, 14, "丁", 6000}, heroAt(2, 5000)});
    g_bossFightController.afterBattle();
    seeToast(text(2056, 4900));
}

TEST_F(WorldBoss, WhoFightsByHimselfStopsWhenTheBossIsDead)
{
    pushState(0, 0);
    push(Request(514, 0).u16(0));
    ASSERT_TRUE(g_MapScene->getHeroView()->isWalking());
    push(Request(512, 0).u32(0).u32(100));
    EXPECT_FALSE(g_MapScene->getHeroView()->isWalking());
}

TEST_F(WorldBoss, NobodyPaysWhenTheBossHasJustFallen)
{
    for (const char* offer : {"立即复活", "轮回重生"}) {
        pushState(0, 20);
        tap(offer);
        push(Request(512, 0).u32(0).u32(100));
        tap("确定");
        expectNotSent(175);
        expectNotSent(515);
        seeNo(offer);
    }
    pushState(0, 0);
    tap("inspire");
    const Point insight = at("bossYueli");
    push(Request(512, 0).u32(0).u32(100));
    tap(insight);
    expectNotSent(516);
    tap("inspire");
    seeNo("bossYueli");

    pushState(0, 20, 3, uint32_t(-5));  // he comes back to a boss who is dead
    seeNo("立即复活");
    tap("inspire");
    seeNo("bossYueli");
}

TEST_F(WorldBoss, RefusalsAreToldAndChangeNothing)
{
    CheckBox& box = see<CheckBox>("bossAutoFight");
    server().refuseNextRequest(1);
    tap(box.toWorld({}));
    seeToast(text(4015));
    EXPECT_FALSE(box.getSelected());

    tap("inspire");
    push(Request(516, 0).u16(0).u8(0));
    seeToast(text(4017));
    hero().sophisticate = 99;
    tap("bossYueli");
    seeToast(text(1005));
    hero().vipLevel = 0;
    tap("bossGold");
    seeToast(text(1004));
    expectNotSent(516);
    tap(Point{400, 120});
    seeNo("bossGold");
}

TEST_F(WorldBoss, TheEndWaitsForTheBattleThatHeWatches)
{
    attack();
    push(Request(518, 0).u8(0));
    expectNotSent(21);
    desktop::finishBattle(*this);
    settle();
    expectSent(21);
}

TEST_F(WorldBoss, TheLineThatHeWritesWaitsUnderTheBattle)
{
    ChatLayer::enter();
    tap("chat input");
    type("half a line");
    attack();
    desktop::reachResult(*this);
    type("unseen");
    tap("leave battle");
    see("half a line");
}

TEST_F(WorldBoss, TheEndWaitsForAnAttackThatBringsNoBattle)
{
    server().beSilent();
    const std::function<void(Visit&)> ends[] = {[](Visit& visit) { visit.refuse(19, 1); }, sandbox::reviveHero};
    for (const auto& end : ends) {
        attack();
        push(Request(518, 0).u8(0));
        expectNotSent(21);
        onServer(end);
        expectSent(21);
        onServer([](Visit& visit) { visit.refuse(21, 1); });
    }
}

// He has switched the automatic fight on and off around the contact: the server gives no report.
TEST_F(WorldBoss, ARevivalEndsAnAttackThatBringsNoBattle)
{
    server().beSilent();
    attack();
    EXPECT_TRUE(LoaderManager::getLoader());
    onServer(sandbox::reviveHero);
    EXPECT_FALSE(MapDataProxy::getInstance()->isInFight || LoaderManager::getLoader());
    see("立即复活");
}

TEST_F(WorldBoss, ARevivalThatComesAfterHisBattleBringsItsWindow)
{
    onServer(sandbox::reviveHero);
    see("立即复活");
}

TEST_F(WorldBoss, AReportThatComesWhileHeLeavesStartsNoBattle)
{
    server().beSilent();
    attack();
    push(Request(518, 0).u8(0));
    onServer(sandbox::reviveHero);
    expectSent(21);
    server().push(19);
    settle();
    EXPECT_FALSE(MapDataProxy::getInstance()->isInFight);
    EXPECT_TRUE(g_MapScene->getBattleLayer()->children().empty());
}

TEST_F(WorldBoss, AnEndThatCrossesHisLeavingDoesNothing)
{
    tap(see<CheckBox>("bossAutoFight").toWorld({}));
    ASSERT_TRUE(info().autoFight);
    tap("退出副本");
    desktop::waitForMap(*this, 1);
    push(Request(518, 0).u8(0));
    expectSent(21);
    EXPECT_FALSE(info().autoFight);
    EXPECT_FALSE(find<BossView>());
}

}  // namespace
