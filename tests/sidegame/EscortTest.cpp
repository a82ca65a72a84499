// Escorts and the sealing of the demon, where their journeys do not go.
#include "Components/questions/SubmitTipWindow3.h"
#include "core/Door.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/activity/helperHub.h"
#include "sandbox/server/PracticeServer.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/sealdemon/GolemData.h"
#include "sidegame/sealdemon/GolemLayer.h"
#include "sidegame/sealdemon/GolemReward.h"
#include "tests/InWorld.h"

using namespace zav;

namespace {

using Escort = InWorld;

TEST_F(Escort, KeepsTheLogUpToARecordOfAnUnknownKind)
{
    tolerate("packet 708 is longer");
    onServer([](sandbox::Visit& visit) { visit.send(708).u8(3).u8(0).u64(1767225600).u8(2).u8(9).u64(5).u8(0).u64(7).u8(1); });
    ASSERT_EQ(g_Convoy.logQueue.size(), 1u);
    EXPECT_EQ(g_Convoy.logQueue[0].taskLevel, 2);
}

TEST_F(Escort, RobsWhoWasConfirmedAndNobodyWhoHasArrived)
{
    open("escort hall");
    tap("rob 一苇渡江");
    tap("独自抢夺");
    onServer([](sandbox::Visit& visit) { visit.send(700).u32(1).u32(1).u8(0).u8(0).u32(0).u32(0); });
    turn(1);
    expectNotSent(703);

    Convoy::CmdAskConvoyList(1);
    tap("rob 一苇渡江");
    tap("独自抢夺");
    turn(0.35f);
    Player::tap(Player::at("rob 南山小鹿"));
    turn(0.5f);
    expectSent(request(703).u64(800060).u8(0).u8(0));
}

TEST_F(Escort, NewsLeaveTheButtonUnderTheFinger)
{
    open("escort hall");
    const engine::Point rob = at("rob 一苇渡江");
    engine::touchBegan(1, rob);
    onServer([](sandbox::Visit& visit) { visit.send(713); });  // he may rob again
    engine::touchEnded(1, rob);
    see("镖主：一苇渡江");
}

TEST_F(Escort, HelpIsAskedForWithTheTaskThatHeHasPaidFor)
{
    open("escort chooser");
    server().holdReplies(true);
    tap(text(8173));
    tap("确定");
    tap(text(8176));
    server().holdReplies(false);
    expectNotSent(1101);
    tap(text(8176));
    expectSent(request(1101).u8(4));
}

TEST_F(Escort, TheBestTaskIsNotSoldWhileARedrawMayBringIt)
{
    open("escort chooser");
    server().holdReplies(true);
    tap(text(8174));
    tap("确定");
    tap(text(8173));
    server().holdReplies(false);
    seeNo("领取S级任务");
}

TEST_F(Escort, TheHallFollowsItsTimesWithoutAWordFromTheServer)
{
    open("escort hall");
    onServer([](sandbox::Visit& visit) {
        Request& hall = visit.send(700);
        hall.u32(1).u32(1).u8(2);
        hall.u64(1).u8(0).u32(1).u8(30).u8(4).u32(3).text("甲").u64(0).text("").u32(900).u8(0).u64(0);
        hall.u64(2).u8(1).u32(1).u8(30).u8(0).u32(600).text("乙").u64(0).text("").u32(900).u8(0).u64(0);
        hall.u8(0).u32(0).u32(6);
    });
    EXPECT_GT(at("rob 乙").y, at("rob 甲").y) << "an enemy's D task stands over another's S task";
    EXPECT_FALSE(see<UIButton3>("rob 乙").isEnabled());
    see("清除");
    pass(7);
    seeNo("rob 甲");
    seeNo("清除");
    EXPECT_TRUE(see<UIButton3>("rob 乙").isEnabled());

    onServer([](sandbox::Visit& visit) { visit.send(716).u64(2).u8(0).u32(3); });  // he has sped up
    see("00:00:03");
    pass(5);
    seeNo("rob 乙");
}

TEST_F(Escort, AFriendIsAskedAboutAndAShadowCostsGoldWhenNoneIsFree)
{
    open("escort hall");
    onServer([](sandbox::Visit& visit) { visit.send(1106).u8(0); });
    Convoy::CmdAskConvoyList(2);
    tap("rob 半盏茶");
    see(text(4054, "半盏茶"));
    tap(text(1020));
    tap("分身助战");
    seePart("80%");
    expectNotSent(703);
    tap(text(1020));
    expectSent(request(703).u64(800004).u8(1).u8(1));
}

struct SealDemon : InWorld {
    void SetUp() override
    {
        InWorld::SetUp();
        tapTile(*this, GuildActivity::sealDemon);
        see<GolemLayer>();
    }
};

void takeLastSeats(sandbox::Visit& visit)
{
    visit.send(627).u8(1).u8(3).list(std::array{1u, 2u, 3u},
                                     [](Request& out, unsigned id) { out.u64(id).text("甲").u32(1).u8(1); });
}

TEST_F(SealDemon, ARefusedHelperIsNotPaidForByALaterReply)
{
    tap("召唤帮手");
    server().refuseNextRequest(15);
    tap(text(1020));
    waitOutToast();
    GolemData::askForNextRound();
    turn(0.5f);
    expectNotSent(626);
}

TEST_F(SealDemon, TheQuestionWhetherToHireGoesWithItsRound)
{
    tap("召唤帮手");
    onServer(takeLastSeats);
    seeNo(text(1020));
}

TEST_F(SealDemon, WhoTakesTheNinthSeatIsRewardedAndAClosedWindowStaysClosed)
{
    for (int helpers = 0; helpers < 2; ++helpers) {
        tap("召唤帮手");
        tap(text(1020));
    }
    tap("join the seal");
    waitUntil(
        "the result", [&] { return find<GolemReward>() != nullptr; }, 20);
    seeNo(text(12376));
    pass(5);

    tap("close");
    GolemData::askForNextRound();
    turn(0.5f);
    EXPECT_FALSE(GolemLayer::live());
}

TEST_F(SealDemon, NoRewardIsNamedOnceTheDaysAreUsedUpWhileTheWindowIsOpen)
{
    for (int round = 1; round <= 4; ++round) {
        const uint32_t prestige = PlayerDataProxy::getPlayer().shengwan;
        tap("join the seal");
        waitUntil(
            "the result", [&] { return find<GolemReward>() != nullptr; }, 30);
        EXPECT_EQ(PlayerDataProxy::getPlayer().shengwan > prestige, round <= 3);
        settle();
        EXPECT_EQ(sees(text(12376)), round > 3) << "round " << round;
        pass(5);
    }
}

TEST_F(SealDemon, WhoJoinsAsTheLastSeatIsTakenSitsInTheNextRound)
{
    const engine::Point join = at("join the seal");
    server().holdReplies(true);
    server().withVisit(takeLastSeats);
    tap(join);
    server().holdReplies(false);
    turn(0.2f);
    EXPECT_TRUE(GolemLayer::live()->sealing());
    expectSent(Request(626, 0).u8(0));
}

TEST_F(SealDemon, TheServerReplacesTheSeatedOrClosesTheWindow)
{
    onServer([](sandbox::Visit& visit) { visit.send(627).u8(4).u8(1).u64(7).text("甲").u32(1).u8(1); });
    see("甲");
    seeNo("晚舟");

    for (const auto& [kind, told] : {std::pair{2, 12374}, std::pair{3, 12375}}) {
        onServer([kind = kind](sandbox::Visit& visit) { visit.send(627).u8(kind); });
        seeToast(text(told));
        EXPECT_FALSE(GolemLayer::live());
        openDoor(Door::sealDemon);
        see<GolemLayer>();
    }
}

}  // namespace
