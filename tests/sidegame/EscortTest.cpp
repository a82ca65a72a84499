// Escorts and the sealing of the demon, where their journeys do not go.
#include "Components/questions/SubmitTipWindow3.h"
#include "core/Door.h"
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

struct SealDemon : InWorld {
    void SetUp() override
    {
        InWorld::SetUp();
        tapTile(*this, GuildActivity::sealDemon);
        see<GolemLayer>();
    }
};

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

    tap("UIWndClose");
    GolemData::askForNextRound();
    turn(0.5f);
    EXPECT_FALSE(GolemLayer::live());
}

}  // namespace
