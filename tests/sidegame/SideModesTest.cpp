// The guide's first words in the side modes, and the boards where their journeys do not go.
#include "Net/messages/MapMessages.h"
#include "core/Feature.h"
#include "core/text/Language.h"
#include "map/figures/RoleView.h"
#include "map/guide/GameGuideController.h"
#include "map/scene/MapScene.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/Visit.h"
#include "sidegame/gemroad/GemRoldController.h"
#include "sidegame/gemroad/GemRoldDataProxy.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"
#include "sidegame/ninjaroad/NinjaRoldController.h"
#include "tests/InWorld.h"
#include "tests/core/config/TableFiles.h"

using namespace zav;

namespace {

using FirstVisit = InWorld;

TEST_F(FirstVisit, TheGuideExplainsHallAndTrainingGroundOnce)
{
    struct Mode {
        int module;
        const char* window;
        int guideText;
    };
    for (const Mode& mode : {Mode{26, "escort hall", 21}, Mode{27, "training ground", 22}}) {
        startNewModule(mode.module);
        open(mode.window);
        waitFor("点击关闭");
        tap(getGuideDes(mode.guideText));
        tap("close");
        open(mode.window);
        seeNo(getGuideDes(mode.guideText));
        tap("close");
    }
}

struct GemRoad : InWorld {
    GemRoldController& road = GemRoldController::getInstance();

    void SetUp() override
    {
        InWorld::SetUp();
        road.enter();
        waitUntil("the road is laid out", [&] { return road.isActive(); });
        turn(2);
    }
};

TEST_F(GemRoad, TheCardsComeBackWhenASquareIsRefused)
{
    tap("gemFree");
    tap("card");
    seeNo("card");
    onServer([](sandbox::Visit& visit) { visit.refuse(923, 1); });
    see("card");
}

TEST_F(GemRoad, ShowsWhatTheServerTellsOfItUnasked)
{
    const auto tell = [this](unsigned paidMoves) {
        onServer([=](sandbox::Visit& visit) { visit.send(920).u8(3).u8(paidMoves).u8(1).u8(4).u8(0).u8(0); });
        see(text(11053, paidMoves));
    };
    tell(7);
    see("card");
    tap("gemGold");
    tell(6);
    seeNo("card");  // the lit squares are to be seen
}

TEST_F(GemRoad, ALitSquareBehindTheHeroTakesTheTap)
{
    onServer([](sandbox::Visit& visit) { visit.send(920).u8(3).u8(5).u8(0).u8(12).u8(0); });
    tap("gemGold");
    const RoleView& hero = *g_MapScene->getHeroView();
    const engine::Point square = GemRoldDataProxy::getInstance()->board().find(13)->place();
    g_MapScene->setHeroDistination(square.x, square.y - cellHeight(), false);
    waitUntil("he stands before it", [&] { return !hero.isWalking(); });
    tap("walk 1");
    see(text(1102, 1));
}

TEST_F(GemRoad, AStateThatTakesTheFurtherStepsAwayEndsTheMove)
{
    onServer([](sandbox::Visit& visit) {
        visit.send(923).u16(0).u8(0).u8(2);
        visit.send(920).u8(3).u8(5).u8(0).u8(4).u8(0);
    });
    EXPECT_TRUE(road.isMoving());
    turn(1.5f);
    EXPECT_FALSE(road.isMoving());
}

TEST(NinjaRoadTable, TheHardestTierComesFirst)
{
    TableFiles files;
    files.write(NinjaDataProxy::kFile,
                "<r><games/><tiers><t familylevel='1' passing='-2147483648' des='least'/>"
                "<t familylevel='1' passing='5' des='most'/></tiers></r>");
    ASSERT_TRUE(NinjaDataProxy::getInstance()->loadConfig(true));
    EXPECT_EQ(NinjaDataProxy::getInstance()->getFamilyReward(1).front().des, "most");
}

TEST_F(InWorld, TheNinjaRoadTakesBackTheCastsThatANewDayHasNotBrought)
{
    PSwitchMap::send(501, 501);
    waitUntil("the road is laid out", [] { return NinjaRoldController::getInstance().isActive(); });
    onServer([](sandbox::Visit& visit) { visit.send(617).u8(0).u32(0).u32(0).u32(999).u8(0).u8(0).u8(0); });
    see(text(2166, 0));
    startNewDay();
    see(text(2166, 12));
    server().refuseNextRequest(1);
    tap("ninjiaroldBtn");
    see(text(2166, 0));
    tap("ninjiaroldBtn");
    seeToast(text(2163));
}

TEST_F(InWorld, TheNinjaRoadGoesOnAfterARewardOnTheWayAndNeedsNoGameId)
{
    PSwitchMap::send(501, 501);
    waitUntil("the road is laid out", [] { return NinjaRoldController::getInstance().isActive(); });
    onServer([](sandbox::Visit& visit) { visit.send(619).u16(0).u32(0).u32(0).u8(0).u8(1).u8(0); });
    seeToast(text(2169));
    command("die 1");
    tap("ninjiaroldBtn");
    turn(5);
    expectSent(request(619).u8(1));
}

TEST_F(InWorld, TheNinjaRoadTriggersTheLastCastWhenTheStateComesMeanwhile)
{
    PSwitchMap::send(501, 501);
    waitUntil("the road is laid out", [] { return NinjaRoldController::getInstance().isActive(); });
    onServer([](sandbox::Visit& visit) {
        visit.send(618).u16(0).u8(0).u8(2).u8(2).u32(900);
        visit.send(617).u8(0).u32(0).u32(0).u32(900).u8(2).u8(0).u8(0);
    });
    turn(5);
    expectSent(request(619).u8(2));
}

TEST_F(InWorld, TheNinjaRoadPaysWhoLeavesOnTheWayToItsEnd)
{
    const auto enter = [this] {
        PSwitchMap::send(501, 501);
        waitUntil("the road is laid out", [] { return NinjaRoldController::getInstance().isActive(); });
    };
    enter();
    for (int cast = 0; cast < 4; ++cast) {
        command("die 6");
        request(618).send();
    }
    tap("exit");
    waitUntil("he has left", [] { return !NinjaRoldController::getInstance().isActive(); });
    enter();
    EXPECT_EQ(NinjaDataProxy::getInstance()->state.bestScore, 60u);
}

}  // namespace
