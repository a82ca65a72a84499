// What the journeys of the forbidden art, the training ground and the card game do not show.
#include "Components/questions/SubmitTipWindow3.h"
#include "core/Door.h"
#include "core/data/StartLogin.h"
#include "engine/base/Notifications.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sidegame/beastcards/TailMonsterTemplateMgr.h"
#include "sidegame/beastcards/UITailMonster.h"
#include "sidegame/forbidden/ForbiddanceMainLayer.h"
#include "sidegame/training/GodMountain.h"
#include "tests/InWorld.h"
#include "tests/core/config/TableFiles.h"

using namespace zav;
using SealsAndCards = InWorld;

TEST_F(SealsAndCards, OnlyThePlayersOwnRequestOpensTheReel)
{
    Request(500, 0).send();
    settle();
    EXPECT_EQ(g_ForbiddanceData.positions.size(), 3u);
    EXPECT_FALSE(ForbiddanceMainLayer::live());
    openDoor(Door::forbiddenArt);
    see<ForbiddanceMainLayer>();
}

TEST_F(SealsAndCards, ACooldownThatIsClearedLateDoesNotReopenTheReel)
{
    onServer([](sandbox::Visit& visit) { visit.send(175).u16(0).u8(4).u32(1); });
    waitOutToast();
    expectNotSent(500);
    EXPECT_FALSE(ForbiddanceMainLayer::live());
}

TEST_F(SealsAndCards, ARefusedHarvestLeavesTheReelUsable)
{
    openDoor(Door::forbiddenArt);
    settle();
    g_ForbiddanceData.positions[0].state = YINGWEI_INFO::planted;  // the server knows better
    tap("position 1");
    tap("position 1");
    expectSent(502, 2);
}

TEST_F(SealsAndCards, ACooldownThatRunsOutAsksOnce)
{
    openDoor(Door::forbiddenArt);
    settle();
    onServer([](sandbox::Visit& visit) { visit.send(500).u8(0).u8(1).u8(1).u8(1).u8(4).u32(0).u8(0).u8(0).u8(0); });
    timesSent(500);
    pass(5);
    expectSent(500);
}

TEST_F(SealsAndCards, AFingerOnItsWayToARipeSealPaysForNoCooldown)
{
    StartLogin::setPayWinInfo(payTypeOf(AlertGoldType::clearCooldown, {0, 4}), true);
    openDoor(Door::forbiddenArt);
    const engine::Point first = at("position 1");
    onServer([](sandbox::Visit& visit) { visit.send(500).u8(0).u8(1).u8(1).u8(1).u8(4).u32(600).u8(0).u8(0).u8(0); });
    tap(first);
    expectNotSent(175);
    turn(0.3f);
    tap(first);
    expectSent(175);
}

TEST_F(SealsAndCards, TheReelIsAskedForAgainWhenTheServerHasDroppedTheQuestion)
{
    openDoor(Door::forbiddenArt);
    settle();
    server().beSilent();
    engine::post(kReelOutdated);
    expectSent(500, 2);
    pass(25);
    expectSent(500);
}

TEST_F(SealsAndCards, ExperienceIsPlantedForAPartnerOnly)
{
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList())
        if (!partner->isMainRole()) g_PartnerSystem.getPartner(partner->id)->leftTeam = true;
    openDoor(Door::forbiddenArt);
    tap("position 1");
    tap("forbiddanceExp_0");
    EXPECT_FALSE(see<UIButton3>("plant").isEnabled());
    tap(text(1021));
    tap("forbiddanceMon_0");
    EXPECT_TRUE(see<UIButton3>("plant").isEnabled());
}

TEST_F(SealsAndCards, TheNextPositionIsOfferedWhenItsPriceIsKnown)
{
    openDoor(Door::forbiddenArt);
    settle();
    server().holdReplies(true);
    tap("position 4");
    tap(text(1020));
    tap("position 5");
    settle();
    EXPECT_FALSE(find<SubmitTipWindow3>());
    server().holdReplies(false);
}

TEST_F(SealsAndCards, ANewDayPutsTheLadderBack)
{
    open("training ground");
    onServer([](sandbox::Visit& visit) { visit.send(750).u8(1).u8(4).u8(0).u8(0); });
    tap("guardian");
    seeToast(text(2251));
    EXPECT_EQ(g_GodMountain.stage, 1);
}

TEST(CardGame, AVipBuysAsManyRunsAsHisRowSays)
{
    TableFiles files;
    files.write("Config/weishou.dat",
                "<r><beasts/><prizes/><pictures/><runs><r buyweishousealnum='1' viplevel='3'/>"
                "<r buyweishousealnum='2' viplevel='5'/></runs></r>");
    TailMonsterTemplateMgr table;
    EXPECT_EQ(std::pair(table.GetBuySealNumNeedMinVip(), table.GetBuySealNumNeedMaxVip()), std::pair(255u, 0u));
    ASSERT_TRUE(table.LoadConfig("Config/weishou.dat"));
    EXPECT_EQ(std::pair(table.GetBuySealNumNeedMinVip(), table.GetBuySealNumNeedMaxVip()), std::pair(3u, 5u));
    for (const auto& [vip, runs] : {std::pair(2u, 0), {3u, 1}, {4u, 0}, {5u, 2}, {7u, 2}})
        EXPECT_EQ(table.GetBuySealNumMax(vip), runs) << vip;
}

TEST(CardGame, TheNinthBeastIsTheLast)
{
    TailMonster beast{.id = 8};
    EXPECT_TRUE(beast.SetNextMonster());
    EXPECT_FALSE(beast.SetNextMonster());
    EXPECT_EQ(beast.id, 9);
}

TEST_F(SealsAndCards, AFlipThatIsBoughtInAdvanceCountsAsAFreeOne)
{
    open("beast cards");
    tap("开始封印");
    g_TailMonster.CmdGoldBuyOpenCardNum();
    seeToast(text(12527));
    see(text(2518, 10));
    EXPECT_EQ(g_TailMonster.buyOpenNum, 1);
}

TEST_F(SealsAndCards, NoRunIsSoldBeforeItIsKnownWhatHeHas)
{
    server().holdReplies(true);
    openDoor(Door::beastCards);
    tap("buy a run");
    server().holdReplies(false);
    seeNo(text(1020));
    tap("buy a run");
    see(text(1020));
}

TEST_F(SealsAndCards, AQuickTapAfterTheLastFreeFlipCostsNothing)
{
    StartLogin::setPayWinInfo(payTypeOf(AlertGoldType::openCard, {}), true);
    open("beast cards");
    tap("开始封印");
    turn(2);
    const engine::Point next = at("card 2");
    onServer([](sandbox::Visit& visit) {
        visit.send(402).u16(0).u32(0).u32(0).u8(1).u8(0).u8(1).u8(1).u8(1).u32(2).u8(1).u32(800);
    });
    turn(0.15f);
    tap(next);
    expectNotSent(402);
    turn(0.2f);
    tap(next);
    expectSent(request(402).u8(1).u8(2).u8(1));
}

TEST_F(SealsAndCards, AReplyAboutAnotherBeastFetchesTheRowAnew)
{
    open("beast cards");
    tap("开始封印");
    turn(2);
    timesSent(407);
    onServer([](sandbox::Visit& visit) {
        visit.send(402).u16(0).u32(8).u32(0).u8(1).u8(0).u8(7).u8(1).u8(1).u32(2).u8(1).u32(800);
    });
    settle();
    expectSent(407);
    EXPECT_EQ(g_TailMonster.monster.cards.size(), 2u);
    doubleTap("card 1");
    expectSent(402);
}
