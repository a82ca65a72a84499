// The task store, the routes and the dialogue, where the journeys do not show them.
#include "Components/windows/UIWindow2.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "desktop/tour/map/taskSteps.h"
#include "map/scene/MapScene.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "sandbox/server/PracticeServer.h"
#include "sandbox/server/map/maps.h"
#include "tests/InWorld.h"

#include <gmock/gmock.h>

using namespace zav;
using sandbox::Visit;
using testing::ElementsAre;

namespace {

std::vector<uint32_t> ids(const TaskDataProxy::Tasks& tasks)
{
    std::vector<uint32_t> all;
    for (const TaskVO* task : tasks) all.push_back(task->taskId);
    return all;
}

void store(const std::vector<TaskVO>& tasks)
{
    TaskDataProxy::clear();
    TaskDataProxy::addTaskList(tasks);
}

void talkTo(uint32_t npcId)
{
    NpcVO npc;
    npc.id = "5000000007";
    npc.npcId = npcId;
    TaskController::actionDialog(npc);
}

using Tasks = InWorld;

// Tasks 1 to 7 belong to the story; 8, 9, 24 and 25 do not, and begin at the levels 5, 10, 18 and 55.
TEST_F(Tasks, ComeInTheOrderOfTheirUrgency)
{
    const std::pair<std::vector<TaskVO>, uint32_t> firsts[] = {
        {{{6, taskUnderWay}, {8, taskOffered}}, 6},
        {{{6, taskLocked}, {8, taskOffered}, {9, taskOffered}, {24, taskUnderWay}}, 9},
        {{{8, taskUnderWay}, {24, taskUnderWay}, {25, taskLocked}}, 24},
        {{{8, taskOffered}, {9, taskReached}, {10, taskOffered}}, 9},
        {{{25, taskLocked}}, 0},
    };
    for (const auto& [tasks, first] : firsts) {
        store(tasks);
        EXPECT_EQ(TaskDataProxy::getFirstTask() ? TaskDataProxy::getFirstTask()->taskId : 0, first);
    }
    store({{2, taskUnderWay}, {3, taskUnderWay}, {8, taskReached}, {9, taskUnderWay}, {24, taskUnderWay}, {25, taskLocked}});
    EXPECT_THAT(ids(TaskDataProxy::getReceiveTask()), ElementsAre(8, 3, 2, 24, 9));
    EXPECT_THAT(ids(TaskDataProxy::getCanReceiveTask()), ElementsAre(25));
}

TEST_F(Tasks, KeepTheirProgressWithinTheGoalAndLeaveOutWhatTheTablesLack)
{
    tolerate("未找到任务");
    onServer([](Visit& visit) {
        visit.send(59).u32(8).u8(taskUnderWay).u32(70);
        visit.send(59).u32(0).u8(taskReached).u32(1);
        visit.send(59).u32(0).u8(taskReached).u32(2);
    });
    EXPECT_EQ(TaskDataProxy::getTaskVOById(8)->progress, 5u);
    EXPECT_EQ(TaskDataProxy::getFirstTask()->taskId, 7u);
    EXPECT_THAT(ids(TaskDataProxy::getReceiveTask()), ElementsAre(7, 24, 8));
    TaskController::initTaskPathFind(0);
    EXPECT_FALSE(TaskController::getAutoRold());
}

TEST_F(Tasks, AreAsTheLastUpdateSaysThoughItCameBeforeTheReply)
{
    store({{8, taskOffered}, {9, taskReached}});
    onServer([](Visit& visit) {
        visit.send(59).u32(8).u8(taskReached).u32(5);
        visit.send(56).u16(0).u32(8).u64(1);
        visit.send(59).u32(9).u8(taskOffered).u32(0);
        visit.send(57).u16(0).u32(9).u64(1);
    });
    EXPECT_TRUE(TaskDataProxy::isInState(8, taskReached));
    EXPECT_TRUE(TaskDataProxy::isInState(9, taskOffered));
}

TEST_F(Tasks, PutRewardsIntoWords)
{
    const std::pair<RewardVO, const char*> cases[] = {
        {{.type = 1, .count = 100000}, "银币+100000"}, {{.type = 6, .count = 259999}, "经验+25万"},
        {{.type = 3, .count = 259999}, "声望+259999"}, {{.type = 2, .value = 1001, .count = 3}, "回春丹+3"},
        {{.type = 16, .count = 40}, "家族贡献+40"},    {{.type = 11, .count = 7}, "＊＊+7"},
    };
    for (const auto& [reward, words] : cases) EXPECT_EQ(TaskController::getRewardStr(reward), words);
}

TEST_F(Tasks, ANewRouteReplacesTheOneThatRuns)
{
    TaskController::walkToNPC(1008);
    turn(0.1f);
    TaskController::walkToNPC(1002);
    waitFor("购买装备");
    EXPECT_FALSE(TaskController::getAutoRold());
    tap("购买装备");
    EXPECT_FALSE(DialogPanel::live());
    EXPECT_EQ(UIWindow2::refrenceIndex, 1);  // his shop
}

TEST_F(Tasks, AChangeOfMapThatIsRefusedOrNeverAnsweredEndsTheRoute)
{
    desktop::enterGuildTerritory(*this);
    expectSent(11);
    server().beSilent();
    const auto expectEnd = [this](const std::function<void()>& disappoint) {
        TaskController::initTaskPathFind(9);
        expectSent(11);
        ASSERT_TRUE(TaskController::getAutoRold());
        disappoint();
        EXPECT_FALSE(TaskController::getAutoRold());
    };
    expectEnd([this] { onServer([](Visit& visit) { visit.refuse(11, 1); }); });
    expectEnd([this] { pass(21); });
}

TEST_F(Tasks, ARouteEndsWhenTheHeroIsTakenOffIt)
{
    TaskController::walkToNPC(1008);
    g_MapScene->prepareForCache();
    g_MapScene->reductionCache();
    EXPECT_FALSE(TaskController::getAutoRold());

    TaskController::walkToNPC(1008);
    onServer([](Visit& visit) { sandbox::moveHero(visit, 401); });
    desktop::waitForMap(*this, 401);
    EXPECT_FALSE(TaskController::getAutoRold() || sees("searchroldicon"));
}

TEST_F(Tasks, TheNextRoleHasNeitherTheOldTasksNorTheOldRoute)
{
    TaskController::initTaskPathFind(9);
    loseConnection();
    EXPECT_FALSE(TaskController::getAutoRold());
    enterAsNewRole();
    EXPECT_THAT(ids(TaskDataProxy::getCanReceiveTask()), ElementsAre(1));
    EXPECT_THAT(ids(TaskDataProxy::getReceiveTask()), ElementsAre());
}

TEST_F(Tasks, AnUpdateShowsTheFirstOneAgain)
{
    store({{8, taskUnderWay}, {24, taskUnderWay}});
    desktop::pressButton(*this, desktop::MainButton::tasks);
    tap("[支] 狼皮手套");
    onServer([](Visit& visit) { visit.send(59).u32(25).u8(taskOffered).u32(0); });
    tap("放弃任务");
    expectSent(request(58).u32(24));
}

TEST_F(Tasks, TheDialogueHasFiveEntriesAndOutlivesARefusalAndSilence)
{
    store({{1, taskReached}, {8, taskOffered}, {11, taskOffered}, {16, taskOffered}, {17, taskOffered}, {21, taskReached}});
    talkTo(1001);
    talkTo(1002);
    desktop::skipGuide();
    see("[主] 过冬的皮袄 (可接受)");
    seeNoPart("青溪镇百年来");
    seeNoPart("红叶谷救人");
    seeNo("购买装备");
    picture("five entries");

    tap("[主] 运铁的车队 (可接受)");  // the server knows better
    tap("包在我身上");
    expectSent(request(56).u32(11).u64(5000000007));
    seeToast("接受任务失败");

    desktop::skipGuide();
    server().beSilent();
    tap("[主] 运铁的车队 (可接受)");
    tap("包在我身上");
    pass(20);
    see("[主] 运铁的车队 (可接受)");
}

}  // namespace
