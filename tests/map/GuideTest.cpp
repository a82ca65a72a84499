// The tutorial, the stories and the world map, where the journeys do not show them.
#include "ResLoader/predownload/PreDownloadConfigProxy.h"
#include "ResLoader/predownload/PreLoadView.h"
#include "activity/activity.h"
#include "core/config/MapTables.h"
#include "core/config/PlotTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/MapResourceManager.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "engine/base/Notifications.h"
#include "engine/io/Files.h"
#include "engine/ui/EditBox.h"
#include "login/account/PlatformManager.h"
#include "mainui/chat/ChatLayer.h"
#include "map/dungeons/SweepView.h"
#include "map/figures/PlotRoleView.h"
#include "map/figures/RoleView.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideTipLayer.h"
#include "map/guide/GuideUI.h"
#include "map/guide/MaskGuideLayer.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/story/PlotController.h"
#include "map/story/PlotDialogLayer.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/worldmap/WorldLayer.h"
#include "partner/skills/UIEsoOpenTip.h"
#include "partner/skills/UIEsoteric.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"

#include <filesystem>

using namespace engine;
using namespace zav;
using sandbox::Visit;

namespace {

constexpr uint32_t kCopyWithStories = 101, kPlainCopy = 104, kOtherLord = 1007;
constexpr Point kGround{240, 120};

struct Guide : InWorld {
    void goTo(uint32_t mapId, uint8_t stars = 3)
    {
        MapDataProxy::getInstance()->currentCopy = {.copyId = mapId, .star = stars};
        onServer([=](Visit& visit) { sandbox::moveHero(visit, mapId); });
        desktop::waitForMap(*this, mapId);
    }
    void openModules(const std::vector<int>& modules)
    {
        onServer([&](Visit& visit) {
            visit.send(770).u8(0).u8(modules.size()).list(modules, [](Request& out, int module) { out.u8(module); });
        });
    }
    bool isMasked() const { return find<MaskGuideLayer>() != nullptr; }
    bool reachesMap(Point at)
    {
        bool isSent = false;
        Owner listener;
        observe(&listener, kHeroIsSent, [&] { isSent = true; });
        tap(at);
        return isSent;
    }
};

// --- the mask

TEST_F(Guide, AMaskIsOpenInItsHolesAloneAndEachOneOffersToGo)
{
    GameGuideController::showMaskBgLayer(Rect());
    EXPECT_FALSE(reachesMap({0, 0}));
    waitFor("跳过", 5.5f);

    GameGuideController::showMaskBgLayerEx(Rect(100, 100, 40, 40), Rect(300, 100, 40, 40));
    seeNo("跳过");
    EXPECT_TRUE(reachesMap({120, 110}));
    EXPECT_TRUE(reachesMap({320, 110}));
    EXPECT_FALSE(reachesMap(kGround));
    waitFor("跳过", 5.5f);
    tap("跳过");
    EXPECT_TRUE(reachesMap(kGround));
}

TEST_F(Guide, AHoleFollowsItsWindowAndGoesWithIt)
{
    auto* window = PopUpManager::addPopUp(make<Form>());
    GameGuideController::showMaskBgLayer(*window->put({100, 100}, make<Form>(Size{40, 20})));
    EXPECT_EQ(at("hole"), Point(120, 110));
    PopUpManager::removePopUp(window);
    turn();
    EXPECT_FALSE(isMasked());
}

TEST_F(Guide, OnlyTheMaskWithTwoHolesShowsInACopyAndANewMapEndsIt)
{
    goTo(kPlainCopy);
    GameGuideController::showMaskBgLayer(Rect());
    EXPECT_FALSE(isMasked());
    GameGuideController::showMaskBgLayerEx(Rect(), Rect());
    GameGuideController::showHalfRoleView("你好", true);
    EXPECT_TRUE(isMasked());
    goTo(1);
    EXPECT_FALSE(isMasked());
    seeNo("你好");
}

// --- her words

TEST_F(Guide, HerTalkCannotBeClosedUnreadAndClosesOnce)
{
    int closed = 0;
    GameGuideController::showHalfRoleView("你好", true).whenClosed = [&] { ++closed; };
    EXPECT_FALSE(reachesMap(at("你好")));
    EXPECT_TRUE(reachesMap(kGround));
    EXPECT_EQ(closed, 0);
    turn(3);
    doubleTap("你好");
    EXPECT_EQ(closed, 1);
}

TEST_F(Guide, WhatIsDueInACopyWaitsForTheTownButNotForTheNextRole)
{
    goTo(kPlainCopy);
    PlayerDataProxy::changeLevel(4);
    PlayerDataProxy::changeRechargeGold(9000000);
    EXPECT_FALSE(find<GuideCommonLayer>() || find<GuideTipLayer>());
    goTo(1);
    see<GuideCommonLayer>();
    EXPECT_FALSE(find<GuideTipLayer>());
    GameGuideController::removeMaskBgLayer();
    see(text(12366, 9000000, highestVipLevel()));

    goTo(kPlainCopy);
    PlayerDataProxy::changeLevel(4);
    loseConnection();
    enterAgain();
    goTo(2);
    EXPECT_FALSE(find<GuideCommonLayer>());
}

TEST_F(Guide, NobodySpeaksToTheHeroWhileSheDoes)
{
    command("crowd 0");
    tap("镇长");
    ASSERT_TRUE(g_MapScene->getHeroView()->isWalking());
    PlayerDataProxy::changeLevel(4);
    see<GuideCommonLayer>();
    turn(2);
    EXPECT_FALSE(DialogPanel::live());
}

TEST_F(Guide, ANewArtWaitsForHerAndItsWindowForThePlayer)
{
    goTo(kPlainCopy);
    PlayerDataProxy::changeLevel(4);
    onServer([](Visit& visit) {
        visit.send(107).u8(1).u8(3).u8(1);
        sandbox::leaveMap(visit);
    });
    see<GuideCommonLayer>();
    EXPECT_FALSE(find<UIEsoOpenTip>());
    GameGuideController::removeMaskBgLayer();
    see<UIEsoOpenTip>();

    PlayerDataProxy::changeRechargeGold(9000000);
    tap("art");
    turn(1);
    EXPECT_TRUE(UIEsoteric::live());
    tap("close");
    see<GuideTipLayer>();
}

// --- newly opened modules

TEST_F(Guide, HoweverAnAnnouncementEndsTheNextModuleFollowsAndTheIconsComeBack)
{
    constexpr int kWithoutRecord = 34;
    openModules({22, 8, 11, kWithoutRecord, 1, 21});
    see("体力不足时可以购买");
    seeNo(desktop::nameOf(MainButton::activity));
    settle();
    tap(kGround);
    see("扫荡已经通关的副本");
    tap("new module");
    seeNo("恭喜你开启新功能");
    waitFor("强化装备，提升战力", 7.5f);
    waitFor("跳过", 5.5f);
    tap("跳过");
    see("结交好友，互送鲜花");
    settle();
    tap(kGround);
    settle();
    tap(kGround);  // during the flight
    ASSERT_TRUE(GuideUI::live());
    turn(1.5f);
    settle();
    tap(kGround);
    EXPECT_FALSE(GuideUI::live() || isMasked());
    EXPECT_TRUE(PlayerDataProxy::getPlayer().newModules.empty());
    see(desktop::nameOf(MainButton::activity));
}

TEST_F(Guide, NewModulesAreOpenAtOnceButWaitForATownWithoutABattleOrASweep)
{
    goTo(kPlainCopy);
    openModules({8});
    openModules({21});  // joins behind
    turn(1);
    EXPECT_FALSE(GuideUI::live());
    EXPECT_TRUE(PlayerDataProxy::isModuleOpen(8));
    goTo(1);
    see("体力不足时可以购买");
    settle();
    tap(kGround);
    see("结交好友，互送鲜花");
    GuideUI::live()->dismiss();

    auto* sweep = PopUpManager::addPopUp(make<SweepView>(101, 1));
    mapData().isInFight = true;
    openModules({8});
    turn(1);
    EXPECT_TRUE(SweepView::live());
    sweep->close();
    turn(1);
    EXPECT_FALSE(GuideUI::live());
    mapData().isInFight = false;
    see("体力不足时可以购买");
}

TEST_F(Guide, NewsTakeNeitherAPaidTrainingAwayNorTheWindowThatTheLastOnesHaveOpened)
{
    desktop::pressButton(*this, MainButton::bag);
    tap("培养");
    tap("train");
    openModules({4, 8});
    turn(1);
    EXPECT_FALSE(GuideUI::live());
    tap("保存");
    see("打开地图，前往更远的地方");
    settle();
    tap(kGround);
    turn(1.5f);
    tap("new module");
    turn(1);
    EXPECT_TRUE(WorldLayer::live() && !GuideUI::live());
    tap("close");
    see("体力不足时可以购买");
}

TEST_F(Guide, AnAnnouncementThatANewMapCutsShortComesAgainInTown)
{
    openModules({8, 21});
    see("体力不足时可以购买");
    goTo(kPlainCopy);
    EXPECT_FALSE(GuideUI::live());
    goTo(1);
    see("体力不足时可以购买");
    settle();
    tap(kGround);
    see("结交好友，互送鲜花");
    settle();
    tap(kGround);
    turn(1.5f);

    goTo(2);  // its icon has landed
    EXPECT_FALSE(GuideUI::live() || isMasked());
    see(desktop::nameOf(MainButton::activity));
}

TEST_F(Guide, AGuideThatWasLeftUnfinishedHoldsUpNoModuleBeyondTheNextTown)
{
    openModules({1, 21});
    settle();
    tap(kGround);
    turn(1.5f);
    tap("new module");
    goTo(2);
    see("结交好友，互送鲜花");
}

// --- stories

TEST_F(Guide, AStoryPlaysUntilItsCopyIsClearedAndLeavesNothingLoaded)
{
    goTo(kCopyWithStories);
    EXPECT_FALSE(PlotController::isActive());
    turn(1);
    const auto maps = MapResourceManager::mapResHash, figures = MapResourceManager::modelActionResHash;

    goTo(kCopyWithStories, 0);
    waitFor("点击继续");
    EXPECT_FALSE(reachesMap({240, 200}));
    desktop::readStory(*this);
    turn(1);
    EXPECT_EQ(MapResourceManager::mapResHash, maps);
    EXPECT_EQ(MapResourceManager::modelActionResHash, figures);
    EXPECT_TRUE(reachesMap(kGround));
}

TEST_F(Guide, AStoryClosesTheKeyboardThatItHides)
{
    ChatLayer::enter();
    tap("chat input");
    goTo(kCopyWithStories, 0);
    waitFor("点击继续");
    EXPECT_FALSE(see<engine::EditBox>("chat input").field().isAttached());
}

TEST_F(Guide, AStoryEndsWithItsMapAndItsRole)
{
    goTo(kCopyWithStories, 0);
    goTo(1);
    EXPECT_FALSE(PlotController::isActive());
    goTo(kCopyWithStories, 0);
    ASSERT_TRUE(PlotController::isActive());
    loseConnection();
    enterAgain();
    EXPECT_TRUE(reachesMap(kGround));
}

TEST_F(Guide, AStoryThatIsCutOffShortOfItsNextSceneLeavesTheStartPageAlone)
{
    auto& story = const_cast<ConfigScenePlayMovie&>(*PlotTables::getConfigMovieByCopyIdAndTriggerType(kCopyWithStories, 0));
    constexpr uint8_t kWalk = 2;
    story.actions = {{1, {1, "", kWalk, 0, "0", "9", "4", "1", "1", 0, 0}}};
    story.next_scenario = story.scenario_id;
    goTo(kCopyWithStories, 0);
    waitUntil("the hero is nearly there", [this] {
        const auto* walker = find<PlotRoleView>();
        return walker && distance(walker->position(), walker->getDestination()) < 2 * cellWidth();
    });
    PlatformManager::gameServerClose();
    Owner listener;
    bool isCovered = false;
    observe(&listener, "LoaderManager_create", [&] { isCovered = true; });
    turn(1);
    EXPECT_FALSE(isCovered);
    PlotTables::loadScenePlayConfig();
}

TEST_F(Guide, AFaultyStoryComesToAnEnd)
{
    auto& story = const_cast<ConfigScenePlayMovie&>(*PlotTables::getConfigMovieByCopyIdAndTriggerType(kCopyWithStories, 0));
    const auto action = [&](uint8_t id, uint8_t type, const char* actor, uint32_t next) {
        story.actions[id] = {id, "", type, 0, actor, "9", "4", "1", "1", next, 0};
    };
    action(1, 3, "", 2);          // a dialogue that is not there
    action(2, 7, "2001", 3);      // an effect of nobody
    action(3, 6, "storyFog", 4);  // one without frames
    action(4, 2, "777", 5);       // an unknown figure walks off the left edge
    action(5, 10, "", 5);         // an unknown type, in a circle
    story.actions[4].param3 = "-2";
    story.next_scenario = 999;
    for (const char* fault : {"storyFog", "s_src/9", "has no model"}) tolerate(fault);
    goTo(kCopyWithStories, 0);
    waitUntil("the story is over", [] { return !PlotController::isActive(); });
    EXPECT_TRUE(reachesMap(kGround));
    PlotTables::loadScenePlayConfig();
}

TEST_F(Guide, ALineIsTypedLetterByLetter)
{
    auto* box = g_MapScene->getPlotLayer()->add(make<PlotDialogLayer>());
    box->setContent({{0, "一二三四五六七八九十", 0}, {1001, "", 1}});
    EXPECT_TRUE(sees("一"));
    turn(0.6f);
    EXPECT_FALSE(sees("一二三四五六七八九十"));
    turn(0.2f);
    EXPECT_TRUE(sees("一二三四五六七八九十"));
    tap("点击继续");
    tap("点击继续");
    EXPECT_FALSE(box->isVisible());
}

// --- the world map

TEST_F(Guide, TheWorldMapHasNoTownAboveTheLevelAndEndsARouteToOne)
{
    constexpr uint32_t kTaskInOtherTown = 23;
    PlayerDataProxy::getPlayer().level = 19;
    TaskDataProxy::addTask({kTaskInOtherTown, taskUnderWay});
    TaskController::initTaskPathFind(kTaskInOtherTown);
    see("青溪镇");
    seeNo("驼铃城");
    seeToast(text(2179));
    EXPECT_FALSE(TaskController::getAutoRold());
    expectNotSent(11);
}

TEST_F(Guide, ATownThatHasJustOpenedWaitsForItsPictures)
{
    PlayerDataProxy::getPlayer().level = 10;
    const_cast<TeleporterVO*>(MapTables::getTeleporterByCityId(2))->needlevel = 10;
    std::filesystem::remove(files().fullPath("Map/preview/pass.plist"));  // of the levels from 10 on
    files().forget();
    PreDownloadConfigProxy::getInstance()->loadConfig();
    open("world map");
    tap("驼铃城");
    see<PreLoadView>();
    seeToast(text(2180));
    expectNotSent(11);
    MapTables::loadWorldConfig();
}

TEST_F(Guide, TheWorldMapFollowsNoRouteThatHasStoppedAndAsksOnce)
{
    TaskController::walkToNPC(kOtherLord);
    TaskController::stopRoute();
    turn(2);
    expectNotSent(11);

    server().beSilent();
    for (const char* town : {"驼铃城", "青溪镇"}) {
        tap(town);
        turn(2);
    }
    expectSent(request(11).u32(2).u32(0));
    tap("close");
    EXPECT_FALSE(WorldLayer::live());
}

}  // namespace
