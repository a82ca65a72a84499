// The stronghold war: pushes under open windows, odd and refused replies, and the rules of the allotment.
#include "Components/buttons/UIButton3.h"
#include "core/Door.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/guild/guildSteps.h"
#include "guild/battlefield/FBFightLayer.h"
#include "guild/spoils/Allotment.h"
#include "guild/war/FBBiddingCheck.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/FamilyHoldBetChooseLayer.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sandbox/server/guild/War.h"
#include "tests/InWorld.h"

using namespace zav;
using sandbox::Visit;
using sandbox::WarPhase;

namespace {

const FamilyBattleData& war = g_FamilyBattleData;

struct StrongholdWar : InWorld {
    void openMap(WarPhase phase)
    {
        onServer([phase](Visit& visit) {
            for (sandbox::War& staged = sandbox::warOf(visit); staged.phase != phase;)
                beginNextPhase(visit, staged, visit.now());
        });
        openDoor(Door::strongholdWar);
        settle();
        expectSent(930);
    }
    void tellMapWithoutHolds(eStringHoldType phase, uint32_t seconds)
    {
        server().beSilent();  // its own war is in another phase
        onServer([=](Visit& visit) { visit.send(930).u16(0).u8(2).u8(uint8_t(phase)).u32(seconds).u32(0).u8(0); });
    }
    void rivalBids(const char* name, uint32_t price, uint32_t seconds, uint32_t ourFund)
    {
        onServer([=](Visit& visit) { visit.send(933).u32(ourFund).u32(2).u64(11).text(name).u32(price).u8(0).u32(seconds); });
    }
    std::string phase() { return see<engine::BitmapLabel>("phase").text(); }
};

TEST_F(StrongholdWar, TheMapFollowsEveryReplyAndAPhaseWithoutTimeStays)
{
    openMap(WarPhase::bidding);
    seeNo(text(12217));
    tellMapWithoutHolds(eStringHoldType::fighting, 0);
    pass(3);
    EXPECT_EQ(phase(), "交战");
    see("00:00:00");
    see(text(12217));
    tap("hold3");
    expectNotSent(940);

    tellMapWithoutHolds(eStringHoldType::fighting, 2);
    pass(3);
    EXPECT_EQ(phase(), "空闲");
}

TEST_F(StrongholdWar, APhaseBeginsWhereTheLastOneEndedAlsoWhileThePlayerIsAway)
{
    openMap(WarPhase::bidding);
    tellMapWithoutHolds(eStringHoldType::fighting, 10);
    goToBackground(60);
    pass(1);
    EXPECT_EQ(phase(), "空闲");
    seePart("00:00:3");
}

TEST_F(StrongholdWar, TheBidBoxAndTheCountdownFollowOtherBids)
{
    openMap(WarPhase::bidding);
    tap("hold2");
    rivalBids("甲", 30'000, 5, 45'000);
    tap("bid2");
    see(text(1190, "4万"));
    seeNo(text(1192));

    rivalBids("[乙", 40'000, 50, 45'000);
    see("[乙");
    see(text(1190, "5万"));
    see(text(1192));
    pass(10);
    seePart("[乙 00:");
}

TEST_F(StrongholdWar, ABidElsewhereWhileHisFingerIsDownLeavesHimHisTap)
{
    openMap(WarPhase::bidding);
    tap("hold2");
    const auto tapDuringABid = [this](engine::Point at) {
        engine::touchBegan(kFinger, at);
        onServer([](Visit& visit) { visit.send(933).u32(450'000).u32(5).u64(11).text("甲").u32(70'000).u8(0).u32(50); });
        engine::touchEnded(kFinger, at);
    };
    tapDuringABid(at("bid2"));
    tapDuringABid(at(text(1190, "5万")));
    tap(text(1020));
    expectSent(request(932).u8(1).u32(2));
}

TEST_F(StrongholdWar, BidButtonsAndTheBidBoxGoWithTheirPhase)
{
    openMap(WarPhase::bidding);
    tap("hold2");
    tap("bid2");
    ASSERT_TRUE(FBBiddingCheck::live());
    pass(90);
    EXPECT_EQ(phase(), "备战");
    EXPECT_FALSE(FBBiddingCheck::live());
    seeNo("bid2");
    seeNoPart("距竞拍结束");
    rivalBids("甲", 30'000, 5, 45'000);  // a late one
    seePart("已得标");                   // he reads on who has won
}

TEST_F(StrongholdWar, AHoldWonInTheLastWarForbidsNoBid)
{
    openMap(WarPhase::bidding);
    onServer([](Visit& visit) { visit.send(933).u32(0).u32(2).u64(hero().familyId).text("").u32(0).u8(1).u32(0); });
    ASSERT_FALSE(war.mayBid(*war.hold(3)));
    onServer([](Visit& visit) { visit.send(931).u8(2).u32(0).u8(9).u8(0); });  // nobody has bid yet
    EXPECT_TRUE(war.mayBid(*war.hold(3)));
}

TEST_F(StrongholdWar, TheOneKeyButtonOutlivesARefusal)
{
    openMap(WarPhase::prepare);
    tap("hold1");
    onServer([](Visit& visit) { sandbox::warOf(visit).phase = WarPhase::bidding; });
    tap(text(12148));
    expectSent(949);
    EXPECT_EQ(war.defenceInfo.slots.size(), 4u);
    tap(text(12148));
    expectSent(949);
}

TEST_F(StrongholdWar, ADefenderWhoIsSentToHisOwnPlaceStaysThere)
{
    onServer([](Visit& visit) { visit.send(937).u16(0).u64(7).u8(0).u8(1).u64(7); });
    EXPECT_TRUE(war.defenceInfo.slots.contains(7));
}

TEST_F(StrongholdWar, TheStakeBoxAndTheLineUpGoWithTheirPhase)
{
    openMap(WarPhase::prepare);
    for (const char* name : {"war stake box", "war line-up"}) {
        const engine::Weak<engine::Node> window(&open(name));
        tellMapWithoutHolds(eStringHoldType::prepare, 2);
        EXPECT_TRUE(window) << name;
        pass(3);
        EXPECT_EQ(phase(), "交战");
        EXPECT_FALSE(window) << name;
    }
}

TEST_F(StrongholdWar, ATapMeantForTheStakesOfHisLastLevelPaysNoOthers)
{
    PlayerDataProxy::changeLevel(19);
    open("war stake box");
    const engine::Point ok = at(text(1020));
    PlayerDataProxy::changeLevel(20);
    see(stakeText(2000));
    engine::touchBegan(kFinger, ok);
    engine::touchEnded(kFinger, ok);
    expectNotSent(FamilyBattleData::kBet);
}

TEST_F(StrongholdWar, ABattlefieldThatIsTakenAwayIsLeft)
{
    openMap(WarPhase::fighting);
    tap("hold1");
    PopUpManager::removeAllPopUp();
    expectSent(request(941).u32(1));
}

TEST_F(StrongholdWar, TheMapTellsWhoHasWonAndLeavesHimTheBattleThatHeWatches)
{
    openMap(WarPhase::fighting);
    tap("hold1");
    pass(95);
    EXPECT_NE(war.hold(3)->winnerFamilyId, 0u);
    EXPECT_EQ(war.battle().reports.size(), 3u);
}

TEST_F(StrongholdWar, OneBattlefieldIsEnteredAtATime)
{
    openMap(WarPhase::fighting);
    FamilyBattleController::sendEnterHoldField(1);
    FamilyBattleController::sendEnterHoldField(3);
    settle();
    FamilyBattleController::sendEnterHoldField(3);
    expectSent(request(940).u32(1));
    EXPECT_EQ(war.hold(1)->reports.size(), 3u);
    EXPECT_TRUE(war.hold(3)->reports.empty());
}

TEST_F(StrongholdWar, ALinkKeepsItsReportWhenTheListsAreReplaced)
{
    openMap(WarPhase::fighting);
    tap("hold1");
    const uint64_t first = war.battle().reports.at(0).reportId;
    tellMapWithoutHolds(eStringHoldType::fighting, 60);
    tap(text(12187));
    expectSent(request(158).u64(first));
}

TEST_F(StrongholdWar, TheNewestReportIsInView)
{
    openMap(WarPhase::fighting);
    onServer([](Visit& visit) {
        std::vector<sandbox::WarReport>& reports = sandbox::warOf(visit).hold(1)->field.reports;
        reports.insert(reports.begin(), 9, {});
    });
    tap("hold1");
    tap(text(12187));
    expectSent(request(158).u64(war.battle().reports.at(9).reportId));
}

TEST_F(StrongholdWar, AnAttackerWhoSucceedsHimselfKeepsHisMarks)
{
    onServer([](Visit& visit) {
        sandbox::War& staged = sandbox::warOf(visit);
        staged.hold(2)->bidder = staged.guildId;
    });
    openMap(WarPhase::fighting);
    tap("hold2");
    const FightRoleInfo& first = war.battle().attackers.at(0);
    tap("choose " + first.roleName);
    see("fbFightNowMark");
    onServer([id = first.roleId](Visit& visit) { visit.send(942).u16(0).u32(2).u64(id).u64(id); });
    EXPECT_EQ(first.state, FightRoleInfo::waiting);
    see("fbFightNowMark");
    EXPECT_EQ(war.battle().readyAttacker(), &first);
}

TEST_F(StrongholdWar, ACutPushChangesNothing)
{
    openMap(WarPhase::fighting);
    tap("hold1");
    tolerate("协议号944");
    const PacketPtr cut = Request(944, 0).u8(1).u32(0).u8(5).u8(3).u8(1).u64(7).packet();
    cut->MoveReadPosToStart();
    EXPECT_ANY_THROW(FamilyBattleController::getPacketHandler(cut.get()));
    EXPECT_FALSE(war.battle().isDecided());
    EXPECT_EQ(war.battle().fightArena, 1);
}

TEST_F(StrongholdWar, SpoilsThatComeLateLeaveTheChosenPageAlone)
{
    desktop::openGuildPage(*this, 12064);
    see(text(12218));
    tap(text(12063));
    FamilyBattleData::cmdFamilyRewardInfo();
    seeNo(text(12218));
}

TEST(StrongholdWarWithoutGuild, HeOwnsNoOwnerlessHold)
{
    desktop::Tour tour;
    desktop::enterWithoutGuild(tour);
    openDoor(Door::strongholdWar);
    tour.see(text(12121));
    EXPECT_EQ(war.getMyView(5), WarView::onlooker);
    tour.finish();
}

TEST(WarAllotment, ArrowsAndCompletion)
{
    const struct {
        int bags;
        std::vector<uint8_t> shares;
        const char* arrows;  // of each member: "<" fewer, ">" more
        bool isComplete;
    } cases[] = {
        {10, {1, 1, 1, 1}, "-> -> -> -> ", false},
        {10, {4, 2, 1, 1}, "<- <> -> -> ", false},
        {10, {4, 3, 2, 1}, "<- <- <- -- ", true},
        {3, {1, 1, 1}, "-- -- -- ", true},
        {2, {1, 1, 1}, "-- -- -- ", false},
        {0, {2, 3}, "-- -- ", false},
        {0, {0, 0}, "-- -- ", false},
    };
    for (const auto& one : cases) {
        Allotment allotment(one.bags, 1, 4);
        for (size_t id = 0; id < one.shares.size(); ++id) allotment.addMember(id, one.shares[id]);
        allotment.UpdateMemberArrowState();
        std::string arrows;
        for (size_t id = 0; id < one.shares.size(); ++id)
            arrows += {allotment.arrowsOf(id).fewer ? '<' : '-', allotment.arrowsOf(id).more ? '>' : '-', ' '};
        EXPECT_EQ(arrows, one.arrows) << one.bags << " bags";
        EXPECT_EQ(allotment.isComplete(), one.isComplete) << one.arrows;
    }
}

}  // namespace
