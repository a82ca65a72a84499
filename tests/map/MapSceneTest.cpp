// The map scene where the journeys do not reach: odd touches, odd messages, bosses, and the way out of the world.
#include "map/scene/MapScene.h"

#include "Components/questions/Alert.h"
#include "Components/questions/SubmitTipWindow3.h"
#include "Components/texts/UIEffectMoveUp.h"
#include "Components/windows/LoaderManager.h"
#include "Net/messages/MapMessages.h"
#include "Net/messages/wishes.h"
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"
#include "core/data/NativeUserData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/ResourceManager.h"
#include "core/text/Language.h"
#include "core/ui/MapBackground.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "engine/io/Audio.h"
#include "engine/io/Files.h"
#include "engine/ui/EditBox.h"
#include "login/AccountScene.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"
#include "login/startpage/KWIndexPage.h"
#include "mainui/chat/ChatLayer.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/figures/PlotRoleView.h"
#include "map/figures/RoleView.h"
#include "map/figures/WorldRoleView.h"
#include "map/scene/HeroWalk.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapFigures.h"
#include "map/scene/ScrollMapLayer.h"
#include "map/scene/TouchScrollLayer.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "sandbox/World.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/fight/battles.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"

using namespace zav;
using namespace engine;
using desktop::pressButton;
using sandbox::Visit;
using testing::ElementsAre;

namespace {

constexpr uint32_t kElder = 1001, kLordOfNextTown = 1007;
constexpr int kToTerritory = 12037;

struct Map : InWorld {
    static MapScene& scene() { return *g_MapScene; }
    static RoleView& hero() { return *scene().getHeroView(); }
    static PlayerVO& record() { return PlayerDataProxy::getPlayer(); }
    static MapDataProxy& data() { return *MapDataProxy::getInstance(); }

    void goTo(uint32_t mapId)
    {
        onServer([&](Visit& visit) { sandbox::moveHero(visit, mapId); });
        waitUntil("the map has loaded", [] { return !scene().isLoading(); });
        settle();
    }
    void push(Request&& packet)
    {
        server().push(*packet.packet());
        letReact();
    }
    void walkTo(Point target)
    {
        scene().setHeroDistination(target.x, target.y, false);
        arrive();
    }
    void arrive()
    {
        waitUntil("the hero stands", [] { return !hero().isWalking(); });
    }
    static Request pose(uint64_t playerId) { return std::move(Request(161, 0).u64(playerId).u8(1).u32(0).u32(0)); }
    int& count(std::string_view note)
    {
        int& times = counts_[note];
        observe(&listener_, note, [&times] { ++times; });
        return times;
    }

    Owner listener_;
    std::map<std::string_view, int> counts_;
};

// --- walking

TEST_F(Map, AFingerThatRestsAtTheExitArrivesOnceAndAsksOnce)
{
    goTo(401);
    scene().walk().putOn({37, 1});
    server().beSilent();
    const int& arrivals = count(kHeroArrives);
    const Point belowTheGate = scene().getRoleLayer()->toWorld(footPoint(39.5f, 2.6f));
    touchBegan(kFinger, belowTheGate);
    turn(1);
    EXPECT_EQ(arrivals, 1);
    touchEnded(kFinger, belowTheGate);
    tap(belowTheGate);
    EXPECT_EQ(hero().position().x, 39 * cellWidth());
    expectSent(21);
}

TEST_F(Map, ATapMeansTheSpotAndAFingerThatStaysLeadsOn)
{
    goTo(401);
    for (const auto& [seconds, leads] : {std::pair(0.3f, false), {2.f, true}}) {
        scene().walk().putOn({10, 2});
        turn(0.5f);
        const Point at{400, 90}, spot = scene().getRoleLayer()->fromWorld(at);
        touchBegan(kFinger, at);
        turn(0.1f);
        touchMoved(kFinger, at + Point{2, 0});  // it rolls
        turn(seconds);
        touchEnded(kFinger, at + Point{2, 0});
        arrive();
        EXPECT_EQ(distance(hero().position(), spot) > cellWidth(), leads) << seconds;
    }
}

TEST_F(Map, ATapBesideTheHeroOrOnSomebodysNameIsNotMissed)
{
    command("crowd 0");
    const float before = hero().position().x;
    tap(scene().getRoleLayer()->toWorld(hero().position() + Point{-45, 5}));
    arrive();
    EXPECT_EQ(hero().position().x, before - 45);
    tap(at("镇长") + Point{0, 4});
    see<DialogPanel>();
}

TEST_F(Map, ATapOnSomebodysHeadLeadsToHisFeet)
{
    goTo(401);
    scene().walk().putOn({14, 3});
    push(Request(14, 0).u16(1).u64(5).text("路人").u32(2).u16(18).u16(5).u8(0).text(""));
    turn(0.5f);
    const Point head = scene().getRoleLayer()->toWorld(footPoint(18, 5) + Point{0, 60});
    drag(head, head + Point{1, 0}, 0.3f);
    arrive();
    EXPECT_EQ(hero().position().x, footPoint(18, 5).x);
}

TEST_F(Map, AFingerThatBeganOnTheHeroLeadsHimUntilSomethingElseDoes)
{
    const Point start = scene().getRoleLayer()->toWorld(hero().position() + Point{0, 70});
    wishFor(1017);
    tap(start);
    EXPECT_TRUE(isAnyWished());
    touchBegan(kFinger, start);
    turn(1);
    EXPECT_FALSE(hero().isWalking());
    touchMoved(kFinger, start + Point{120, 0});
    turn(0.1f);
    EXPECT_TRUE(hero().isWalking());
    scene().stopHeroBaseWalking();
    turn(0.1f);
    EXPECT_FALSE(hero().isWalking());
}

TEST_F(Map, ATapThatComesWithTheMapIsNotMeantForItButAFingerThatStaysIs)
{
    onServer([](Visit& visit) { sandbox::moveHero(visit, 401); });
    waitUntil("the map has loaded", [] { return !scene().isLoading(); });
    for (const Point at : {Point{60, 110}, Player::at("menu")}) {
        drag(at, at + Point{1, 0}, 0.05f);  // he slips a little
        EXPECT_FALSE(hero().isWalking());
    }
    settle();
    tap({60, 110});
    EXPECT_TRUE(hero().isWalking());

    onServer([](Visit& visit) { sandbox::moveHero(visit, 401); });
    waitUntil("the map has loaded", [] { return !scene().isLoading(); });
    touchBegan(kFinger, {60, 110});
    turn(0.4f);
    EXPECT_FALSE(hero().isWalking());
    turn(0.2f);
    EXPECT_TRUE(hero().isWalking());
    touchEnded(kFinger, {60, 110});
}

TEST_F(Map, AChangeOfMapAndABattleLeaveOnlyTheLineThatHeWrites)
{
    ChatLayer::enter();
    tap("chat input");
    type("half a line");
    openNormalCopies();  // he has arrived at the gate meanwhile
    EXPECT_FALSE(see<EditBox>("chat input").field().isAttached());
    goTo(401);
    see("half a line");
    EXPECT_FALSE(isCopyWindowOpen());
    push(Request(16, 0).u16(1).u64(5).u32(2001).u16(record().posX).u16(3));  // a monster comes to him
    expectSent(19);
    see("half a line");
    tap("close");
    settle();
    ChatLayer::enter();
    goTo(1);
    seeNo("chat input");  // there was nothing to lose
}

TEST_F(Map, AnNpcWhoIsHeldLongIsStillMet)
{
    command("crowd 0");
    const Point elder = at("镇长"), before = hero().position();
    touchBegan(kFinger, elder);
    turn(1);
    EXPECT_EQ(hero().position(), before);
    wishFor(1017);
    touchMoved(kFinger, elder - Point{150, 0});  // sliding off lets him go
    EXPECT_FALSE(isAnyWished()) << "the mall would cover the dialogue";
    touchMoved(kFinger, elder - Point{200, 0});
    arrive();
    EXPECT_TRUE(logged("NPC动作促发镇长"));
}

TEST_F(Map, AnNpcWhomTheServerMovesStaysAndStillSpeaks)
{
    command("crowd 0");
    push(Request(18, 0).u16(1).u64(std::stoull(data().getNPCInfoByTypeId(kElder)->id)).u16(1).u16(1).u16(2).u16(1));
    tap("镇长");
    see<DialogPanel>();
}

TEST_F(Map, ATouchOnTheGroundForgetsTheExitThatWasTouchedBefore)
{
    goTo(401);
    scene().walk().putOn({35, 3});
    tap("副本入口");
    ASSERT_TRUE(hero().isWalking());
    tap({60, 110});
    arrive();
    expectNotSent(21);
    scene().walk().putOn({35, 3});
    tap("副本入口");
    arrive();
    expectSent(21);
}

TEST_F(Map, AFingerOnSomebodyAtTheExitLeadsThereAndOpensIt)
{
    goTo(401);
    scene().walk().putOn({35, 2});
    push(Request(14, 0).u16(1).u64(5).text("门边").u32(2).u16(39).u16(2).u8(0).text(""));
    const Point bystander = scene().getRoleLayer()->toWorld(footPoint(39, 2.5f));
    touchBegan(kFinger, bystander);
    turn(0.1f);
    EXPECT_TRUE(hero().isWalking());
    turn(2);
    expectSent(21);
    touchEnded(kFinger, bystander);
}

TEST_F(Map, TheSkyLeadsHalfWayAndThenOnlyTurnsHim)
{
    const float x = hero().position().x;
    walkTo({x + 100, 300});
    EXPECT_EQ(hero().position(), (Point{x + 50, skyline()}));
    walkTo({0, skyline() + 1});
    EXPECT_EQ(hero().position(), (Point{x + 50, skyline()}));
    EXPECT_TRUE(hero().facesLeft());
}

TEST_F(Map, APathIsWalkedFromCornerToCornerAndEndsOnce)
{
    command("crowd 0");
    const int &ends = count(kPathWalkOver), &arrivals = count(kHeroArrives);
    scene().toPath(record().id, {{7, 3}, {8, 3}, {9, 3}, {9, 2}, {9, 1}, {29, 1}});
    std::vector<int> headings;
    waitUntil("the path is over", [&] {
        const int cell = record().desX * 10 + record().desY;
        if (headings.empty() || headings.back() != cell) headings.push_back(cell);
        return !hero().isWalking();
    });
    EXPECT_THAT(headings, ElementsAre(93, 91, 291));
    EXPECT_EQ(record().posX, 29);  // 29 * W / W is a hair less
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(arrivals, 1);
}

TEST_F(Map, TheRightStripsCoverTheWindowFromEndToEnd)
{
    goTo(601);
    const auto expectCovered = [&] {
        for (float x : {0.1f, 120.1f, 240.1f, 360.1f, 479.9f}) {
            const int index = int((x - scene().getMapPositionX()) / MapConfig::MAP_FRAGMENT_WIDTH) + 1;
            EXPECT_TRUE(findNode(&scene(),
                                 [&](Node& node) {
                                     auto* strip = dynamic_cast<MapImage*>(&node);
                                     return strip && strip->holds({x, 100}) && strip->file() == getMapFragSource("snow", index);
                                 }))
                << x << " at " << scene().getMapPositionX();
        }
        return !hero().isWalking() || HasFailure();
    };
    for (const auto& [target, camera] : {std::pair(9999.f, 480.f - 1536), std::pair(-50.f, 0.f)}) {
        scene().setHeroDistination(target, 50, false);
        waitUntil("the map's end", expectCovered);
        EXPECT_EQ(scene().getMapPositionX(), camera);
    }

    const auto narrow = make<ScrollMapLayer>();
    narrow->mapWidth = 300;
    narrow->updatePosition(-40);
    EXPECT_EQ(narrow->position().x, 0);
}

TEST_F(Map, GroundThatTwoMapsShareGoesWithTheSecond)
{
    const auto hasOasis = [] { return bool(textures().find(getMapFragSource("oasis", 1))); };
    goTo(2);
    goTo(2);
    EXPECT_TRUE(hasOasis());
    goTo(1);
    EXPECT_FALSE(hasOasis());
}

TEST_F(Map, GroundThatTheNetworkDidNotBringComesLater)
{
    auto& map = const_cast<MapVO&>(*MapModelLocator::getMapInfoByMapId(2));
    const std::string before = std::exchange(map.filetype, "far");
    const std::string strip = getMapFragSource("far", 1);
    const auto isThere = [&] {
        return findNode(&scene(), [&](Node& node) {
            auto* image = dynamic_cast<MapImage*>(&node);
            return image && image->file() == strip;
        });
    };
    for (size_t i = 1; i <= getMapStrips(&map).size(); ++i)
        writeFile(world().web.files() / "resources" / getMapFragSource("far", int(i)),
                  *files().read(getMapFragSource("oasis", 1)));
    world().web.fail("Map/far", sandbox::Fault::half, int(getMapStrips(&map).size()));
    tolerate("Map/far");
    goTo(2);
    EXPECT_FALSE(isThere());
    waitUntil("the ground is there", isThere, 3);
    goTo(1);
    map.filetype = before;
}

// --- messages

TEST_F(Map, ShowsAsManyPlayersAsTheSettingsAllow)
{
    const auto shown = [] {
        std::string numbers;
        for (char number = '1'; number <= '6'; ++number)
            if (scene().getPlayerViewById(std::string("90000") + number)) numbers += number;
        return numbers;
    };
    const auto allow = [](int most) { NativeUserData::setNativeUserDefault(UserDefaultType::otherPlayers, most); };
    RoleView* follower = RoleView::createRoleView(scene().getRoleLayer());
    scene().addShadowRole("1", follower);
    allow(2);
    command("crowd 6");
    EXPECT_EQ(shown(), "34");
    push(Request(15, 0).u16(2).u64(900003).u64(77));
    EXPECT_EQ(shown(), "14");
    allow(0);
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(scene().getRoleViewById("1"), follower);
    allow(50);
    EXPECT_EQ(shown(), "12456");
}

TEST_F(Map, WithoutViewsOnlyTheRecordsChange)
{
    const uint64_t id = std::stoull(record().id);
    scene().prepareForCache();
    data().isInFight = true;
    push(Request(19, 0).u16(1));
    EXPECT_EQ(record().posX, 2);
    push(Request(24, 0).u64(id).u16(8).u16(2));
    push(Request(161, 0).u64(id).u8(1).u32(20).u32(5));
    push(Request(14, 0).u16(1).u64(5).text("迟到").u32(2).u16(9).u16(1).u8(0).text(""));
    scene().stopHeroBaseWalking();
    scene().autoNPCFight();
    post(kExitFight);
    EXPECT_FALSE(sees("迟到"));

    scene().reductionCache();
    EXPECT_EQ(hero().position(), footPoint(8, 2));
    EXPECT_EQ(hero().record().actionState, kPractising);
    EXPECT_TRUE(sees("迟到"));

    scene().enterMap(2);
    scene().reductionCache();  // the window that had freed them closes with the map
    EXPECT_EQ(scene().getHeroView(), nullptr);
}

TEST_F(Map, GoesOnWithIdsThatNoTableHas)
{
    tolerate("has no model");
    tolerate("there is no map");
    push(Request(14, 0).u16(1).u64(5).text("无名").u32(4444).u16(9).u16(1).u8(0).text(""));
    see("无名");
    push(Request(16, 0).u16(2).u64(6).u32(4444).u16(9).u16(1).u64(7).u32(1007).u16(3).u16(4));
    see(text(2158, 4444));
    EXPECT_EQ(data().getMonsterInfoById("6"), nullptr);
    see("驼铃城主");
    push(Request(11, 0).u16(0).u32(4444).u16(9).u16(1));
    EXPECT_EQ(MapScene::currentMapData->id, 1u);
    EXPECT_FALSE(scene().isLoading());
}

// --- battles

TEST_F(Map, AttacksOnceWhatIsNearEnoughSideways)
{
    goTo(401);
    push(Request(16, 0).u16(1).u64(uint64_t(5) << 32).u32(2001).u16(10).u16(1));
    walkTo(footPoint(8.88f, 4));
    turn(0.1f);
    expectNotSent(19);

    server().beSilent();
    walkTo(footPoint(8.92f, 4));
    turn(0.5f);
    expectSent(request(19).u64(uint64_t(5) << 32));
    EXPECT_TRUE(LoaderManager::getLoader());

    push(Request(19, 0).u16(1));
    EXPECT_EQ(hero().position(), footPoint(2, 3));
    EXPECT_FALSE(data().isInFight || LoaderManager::getLoader());

    walkTo(footPoint(8.92f, 4));
    turn(1);
    expectSent(19);
    turn(18);
    EXPECT_TRUE(LoaderManager::getLoader());
    turn(2);  // nobody will answer now
    EXPECT_EQ(hero().position(), footPoint(2, 3));
    EXPECT_FALSE(data().isInFight || LoaderManager::getLoader());
}

TEST_F(Map, SoulsFlyToTheHeroAndFollowHim)
{
    goTo(101);
    post(kExitFight, MObect{.small = 3, .second = 1});
    see("guideArrow");
    turn(1);
    const Weak<Node> soul = &see("ninja soul");
    EXPECT_EQ(soul->parent()->children().size(), 3u);
    walkTo(footPoint(7, 1));
    Point last;
    waitUntil("they have arrived", [&] { return !soul || (last = soul->position(), false); });
    EXPECT_LT(distance(last, hero().toWorld({0, 30})), cellWidth());
}

TEST_F(Map, AsksBeforeAHalfDoneCopyIsLeft)
{
    goTo(101);
    data().currentCopy.copyId = 101;
    data().battlesWon = 1;
    scene().exitMapHandler();
    tap("取消");
    expectNotSent(21);
    const auto expectQuestion = [&](const std::function<void()>& leave) {
        leave();
        see<SubmitTipWindow3>();
        EXPECT_FALSE(TaskController::getAutoRold());
        tap("取消");
        expectNotSent(11);
        leave();
        server().beSilent();
        tap("确定");
        waitUntil("he leaves", [&] { return timesSent(11) == 1; });
        onServer([](Visit& visit) { visit.refuse(11, 1); });
        server().beSilent(false);
        PopUpManager::removeAllPopUp();
        EXPECT_EQ(data().currentCopy.copyId, 101u);
    };
    expectQuestion([] { TaskController::walkToNPC(kElder); });
    expectQuestion([] { TaskController::walkToNPC(kLordOfNextTown); });
    pressButton(*this, MainButton::guild);
    expectQuestion([&] { tap(text(kToTerritory)); });
    openEliteCopies(1);
    expectQuestion([&] { tap("竹林小径·精英"); });

    data().battlesWon = 0;
    scene().exitMapHandler();
    expectSent(21);
}

TEST_F(Map, AChestThatWasRefusedOrNeverAnsweredFallsAgainWhereItStands)
{
    server().beSilent();
    const auto openIt = [this] {
        tap("chest");
        tap("确定");
        expectSent(62);
    };
    goTo(101);
    push(Request(60, 0).u32(7).u16(0).u16(0).u32(0).u8(0));
    push(Request(61, 0).u32(6));  // another one
    openIt();
    push(Request(62, 0).u16(1));
    seeToast(text(2144));
    openIt();
    pass(20);
    openIt();
    goTo(102);
    pass(20);
    seeNo("chest");
    expectNotSent(21);

    push(Request(60, 0).u32(7).u16(0).u16(0).u32(0).u8(0));
    see("chest");
    push(Request(61, 0).u32(7));
    seeNo("chest");
    post(kShowRewardBox);
    expectSent(21);
}

TEST_F(Map, ARefusedAttackComesAgainOnlyAfterTheHeroHasSteppedAway)
{
    goTo(101);
    const auto attackUnknownMonster = [&] {
        scene().walk().putOn({2, 3});  // where a refusal puts him too
        turn(1);
        expectSent(19);
    };
    scene().walk().putOn({5, 3});
    push(Request(16, 0).u16(1).u64(4711).u32(2003).u16(2).u16(3));
    attackUnknownMonster();
    scene().walk().putOn({5, 3});
    turn();
    attackUnknownMonster();
}

TEST_F(Map, ADefeatIsNoReasonToAttackAgainAtOnce)
{
    goTo(101);
    server().beSilent();  // nor does anybody revive him
    const auto lose = [&](RoleWalkPoint cell) {
        scene().walk().putOn(cell);
        turn();
        expectSent(19);
        desktop::watchBattle(*this, [](sandbox::Battle& battle) {
            battle.defender = sandbox::monsterSide(2003, 1);
            battle.outcome = sandbox::Outcome::lost;
        });
        desktop::finishBattle(*this);
        turn(1);
        EXPECT_EQ(hero().position(), footPoint(2, 3));
        expectNotSent(19);
    };
    push(Request(16, 0).u16(1).u64(1).u32(2003).u16(6).u16(3));
    lose({6, 3});
    push(Request(17, 0).u16(1).u64(1));
    push(Request(16, 0).u16(1).u64(1).u32(2003).u16(2).u16(3));  // where he retreats to
    lose({2, 3});
    push(Request(16, 0).u16(1).u64(0).u32(kElder).u16(20).u16(3));
    scene().autoNPCFight();
    turn();
    expectSent(19);
}

TEST_F(Map, NobodyIsAttackedUnderABattleThatOutlivesItsMap)
{
    goTo(101);
    desktop::watchBattle(*this, [](sandbox::Battle& battle) { battle.defender = sandbox::monsterSide(2003, 1); });
    goTo(102);
    push(Request(16, 0).u16(1).u64(1).u32(2003).u16(record().posX).u16(3));
    expectNotSent(19);
    desktop::finishBattle(*this);
    turn();
    expectSent(19);
}

TEST_F(Map, HisOwnPoseAloneMayAnswerWhoWantsToMeditate)
{
    server().beSilent();
    PPlayerSetPratice::send();
    push(pose(900002));
    EXPECT_FALSE(PPlayerSetPratice::send());
    push(pose(std::stoull(record().id)));
    turn(0.4f);  // a quick second tap would end it again
    EXPECT_TRUE(PPlayerSetPratice::send());
}

TEST_F(Map, OnlyANewCellEndsThePracticeAndNothingHoldsBackWhoIsOnHisWay)
{
    const uint64_t id = std::stoull(record().id);
    server().beSilent();
    push(pose(id));
    walkTo(hero().position() + Point{2, 0});
    goToBackground(1);
    expectNotSent(160);

    scene().setHeroDistination(footPoint(20, 3).x, footPoint(20, 3).y, false);
    const uint16_t cell = record().posX;
    push(pose(id));
    EXPECT_TRUE(hero().isWalking());
    waitUntil("he is in the next cell", [&] { return record().posX != cell; });
    push(pose(id));  // it was on its way when the server heard of that
    EXPECT_TRUE(hero().isWalking());
    EXPECT_EQ(record().actionState, kRunning);

    server().push(*Request(12, 0).u16(0).packet());
    push(pose(id));
    EXPECT_FALSE(hero().isWalking());
}

TEST_F(Map, NobodyMeditatesInTheBackgroundWhileTheRoleIsChanged)
{
    server().holdReplies(true);
    PlatformManager::loginGameAccount();
    waitUntil("the new connection asks for the roles", [] { return record().id.empty(); });
    goToBackground(1);
    expectNotSent(160);
}

struct Boss : MapMode {
    void reset(const MapVO&) override { calls += "reset "; }
    void start() override { calls += "start "; }
    void revived() override { calls += "revived "; }
    void afterBattle() override { calls += "battle "; }
    void cameBack() override { calls += "back "; }
    BossState boss() const override { return state; }

    std::string calls;
    BossState state{.isActive = true, .opensLater = true, .blockColumn = 12};
};

TEST_F(Map, ABossIsOutOfReachUntilHeOpensAndThenIsAttackedAutomatically)
{
    static Boss boss;
    static const Feature feature{.name = "boss", .maps = {{{kWorldBossMap}, []() -> MapMode& { return boss; }}}};
    boss = {};
    const std::vector<const Feature*> usual = features();
    std::vector<const Feature*> list{&feature};
    list.insert(list.end(), usual.begin(), usual.end());
    useFeatures(list);
    server().beSilent();
    push(Request(11, 0).u16(0).u32(301).u16(4).u16(3));
    push(Request(16, 0).u16(1).u64(9).u32(2010).u16(13).u16(3));
    turn(0.2f);

    scene().showBlockLine();
    walkTo(footPoint(20, 3));
    see("BlockLine");
    EXPECT_EQ(hero().position(), footPoint(12, 3));
    expectNotSent(19);

    push(Request(24, 0).u64(std::stoull(record().id)).u16(4).u16(3));
    boss.state = {.isActive = true, .isAutomatic = true};
    waitUntil("he attacks", [] { return data().isInFight; });
    expectSent(19);
    EXPECT_FALSE(LoaderManager::getLoader());
    post(kExitFight);
    push(Request(21, 0).u16(0).u32(1).u16(4).u16(3));
    turn(0.2f);
    EXPECT_EQ(boss.calls, "reset start revived battle reset back ");
    useFeatures(usual);
}

// --- what else the scene brings

TEST_F(Map, EqualFiguresShowOnceTheirModelIsThereThoughItHasOneFrame)
{
    std::string sheet = *files().read("s_src/partner11.plist");
    ResourceManager::string_replace(sheet, "partner11_proidle_2.png", "");
    ResourceManager::createFile(files().writablePath() + "s_src/partner11.plist", sheet);
    std::vector<RoleView*> players;
    for (int number = 0; number < 6; ++number) {
        players.push_back(RoleView::createRoleView(&scene()));
        players.back()->index = number;
        players.back()->setPlayerVO({.modelId = 11, .roleType = kPlayerRole});
    }
    turn(0.25f);
    const auto figure = frames().find("partner11_proidle_1.png");
    ASSERT_TRUE(figure && !frames().find("partner11_proidle_2.png"));
    for (const RoleView* player : players) EXPECT_EQ(player->getFrameRect().size, figure->size());
}

TEST_F(Map, EffectsOfOneFramePlayOneAfterTheOther)
{
    PlayerDataProxy::changePower(record().power + 5);
    PlayerDataProxy::changePower(record().power);
    PlayerDataProxy::changePower(record().power - 30);
    EXPECT_TRUE(sees("addblood_5"));
    turn(0.3f);
    EXPECT_FALSE(sees("fightPower_-"));
    turn(0.2f);
    EXPECT_TRUE(sees("fightPower_-") && sees("hurt_-") && sees("hurt_3"));
    turn(1.3f);  // both are near the end of their rise
    EXPECT_GE(see("fightPower_+").toWorld({}).y - see("fightPower_-").toWorld({}).y, see("hurt_3").size().height);
}

TEST_F(Map, TheRewardsOfATaskRiseThoughEveryWindowCloses)
{
    post(kTaskRewarded, 1);
    PopUpManager::removeAllPopUp();
    see("银币+500");
    turn(1.5f);
    EXPECT_FALSE(find<UIEffectMoveUp>());
}

TEST_F(Map, TheWalkerOfTheWorldMapLeavesTheHeroAsHeIs)
{
    record().actionState = kPractising;
    const int& arrivals = count(kWorldWalkOver);
    auto* walker = scene().add(make<WorldRoleView>());
    walker->setDestination(300, 200);
    for (int step = 0; step < 99; ++step) walker->walking();
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(record().actionState, kPractising);
    EXPECT_EQ(record().posX, 6);
}

TEST_F(Map, AStoryGoesOnAfterAnEffectEvenWithoutItsFrames)
{
    tolerate("");
    const int& ends = count(kPlotRoleActionOver);
    scene().add(make<PlotRoleView>(RoleBaseVO{.id = "3", .modelId = 2001, .roleType = kPlotRole}, 0))->playEffect("nothing");
    turn(0.3f);
    EXPECT_EQ(ends, 1);
}

TEST_F(Map, AScrollLayerTellsOfTapsAndNotOfDrags)
{
    auto* list = scene().getTipsLayer()->add(make<TouchScrollLayer>(Size{100, 100}), {150, 120});
    list->setContentSize({100, 400});
    std::vector<Point> taps;
    list->onTap = [&](Point local, Point) { taps.push_back(local); };
    drag({160, 200}, {160, 130});
    list->stopMoving();
    tap({170, 150});
    EXPECT_THAT(taps, ElementsAre(Point{20, 30}));
}

// --- leaving the world

TEST_F(Map, LeavesTheStartPageItsLayersAndItsTitle)
{
    scene().enterMap(2);  // its last step would remove the overlay
    PlatformManager::gameServerClose();
    LoaderManager::createLoader(LOADER_MODE::loggingIn);
    waitUntil("the map is gone", [] { return !g_MapScene; });
    EXPECT_TRUE(LoaderManager::getLoader());
    Alert::show("还在");
    EXPECT_EQ(PopUpManager::popsCount(), 1);
    turn(6);  // the title plays to its end, or a missing frame fails the test
    EXPECT_TRUE(findNode(director().scene(), [](Node& node) {
        const auto* title = dynamic_cast<Sprite*>(&node);
        return title && title->frame() && title->frame()->texture()->file() == "UI/titleLoop.png";
    }));
}

TEST_F(Map, ABattleThatLoadsWhenHeIsCutOffIsNeitherSeenNorHeardOnTheStartPage)
{
    FightMsgVO report;
    report.header.type = 1;  // in the arena, which has music of its own
    scene().startFight(report, false);
    PlatformManager::gameServerClose();
    scene().startFight(report, false);
    const std::string music = audio().music();
    turn(1);
    EXPECT_FALSE(LoaderManager::getLoader());
    EXPECT_EQ(audio().music(), music);
}

TEST_F(Map, AConnectionLostOnTheWayInLeadsToAStartPage)
{
    loseConnection();
    settle();
    AccountInfoProxy::setCharacterId("");  // as at the next launch: his last role is chosen without asking
    PlatformManager::quickGame();
    waitUntil("the map fades in", [] { return g_MapScene; });
    loseConnection();
    turn(3);
    EXPECT_TRUE(find<KWIndexPage>());
}

TEST(FirstMap, ThatNoTableHasLeadsBackToTheStartPage)
{
    desktop::Tour tour;
    tour.tolerate("unknown map");
    tour.enterAsVeteran();
    tour.onServer([](Visit& visit) { visit.role().mapId = 4444; });
    tour.loseConnection();
    tour.settle();
    AccountInfoProxy::setCharacterId("");
    PlatformManager::quickGame();
    tour.waitUntil("the hero's record has come", [&] { return tour.logged("unknown map 4444"); });
    tour.turn(3);
    EXPECT_TRUE(tour.find<KWIndexPage>());
    EXPECT_EQ(g_MapScene, nullptr);
    EXPECT_TRUE(tour.sees(text(2141)));
}

}  // namespace
