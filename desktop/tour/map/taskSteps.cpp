#include "desktop/tour/map/taskSteps.h"

#include "core/config/TaskTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "desktop/tour/fight/battles.h"
#include "desktop/tour/mainui/mainScreen.h"
#include "desktop/tour/map/guideSteps.h"
#include "engine/scene/Director.h"
#include "map/MapMode.h"
#include "map/dungeons/CopyBoxPanel.h"
#include "map/dungeons/CopyScorePanel.h"
#include "map/dungeons/dungeons.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "sandbox/server/Role.h"
#include "sandbox/server/map/tasks.h"
#include "sandbox/server/partner/Team.h"

namespace desktop {

using namespace zav;

void enterAtTask(Tour& tour, uint32_t taskId, int level)
{
    tour.enterAsNewRole([=](sandbox::Role& role) {
        role.level = uint8_t(level);
        sandbox::rateTeam(role);
        sandbox::skipToTask(role, taskId);
    });
}

void enterGuildTerritory(Tour& tour)
{
    constexpr uint32_t kTerritory = 401;
    constexpr int kToTerritory = 12037;
    tour.enterAsVeteran();
    pressButton(tour, MainButton::guild);
    tour.tap(text(kToTerritory));
    waitForMap(tour, kTerritory);
    foldMenu(tour);
}

void findTask(Tour& tour, uint32_t taskId)
{
    const TaskVO& task = *TaskDataProxy::getKnownTask(taskId);
    pressButton(tour, MainButton::tasks);
    if (task.state == taskOffered) tour.tap("可接任务");
    tour.tap(TaskController::getTaskTag(task.getTaskConfigVO()->taskcatag) + " " + task.getTaskClientVO()->taskname);
    tour.tap("前往");
}

void talkTo(Tour& tour, uint32_t npcId)
{
    TaskController::walkToNPC(npcId);
    tour.waitUntil(
        "the hero talks to him", [] { return DialogPanel::live() != nullptr; }, 20);
}

void chooseAt(Tour& tour, uint32_t npcId, std::string_view entry)
{
    talkTo(tour, npcId);
    tour.tap(entry);
    tour.settle();
}

void followTaskIcon(Tour& tour)
{
    tour.settle();
    tour.tap("task icon");
    tour.waitUntil(
        "the hero has arrived", [] { return DialogPanel::live() || isCopyWindowOpen(); }, 20);
    tour.settle();
}

void answerDialogue(Tour& tour, const TaskVO& task)
{
    const TaskClientConfigVO& words = *task.getTaskClientVO();
    const std::string tag = TaskController::getTaskTag(task.getTaskConfigVO()->taskcatag);
    for (const std::string& entry : {formatText("%s %s (%s)", tag, words.taskname, TaskController::getTaskStateStr(task.state)),
                                     words.processplayoption, words.finishedplayoption})
        if (tour.sees(entry)) return tour.tap(entry);
    tour.tap("close");
}

void fightThroughCopy(Tour& tour)
{
    tour.waitUntil("the copy has loaded", [] { return MapScene::mapType() == kCopyMap && !g_MapScene->isLoading(); });
    const engine::Point onwards{engine::director().size().width - 40, 90};
    for (int taps = 0; !tour.find<CopyScorePanel>(); ++taps) {
        tour.expect(taps < 120, "the copy comes to an end");
        readStory(tour);
        tour.tap(onwards);
        tour.turn(0.5f);
        if (MapDataProxy::getInstance()->isInFight) finishBattle(tour);
    }
}

void openChest(Tour& tour, const char* picture)
{
    tour.tap("领取宝箱");
    tour.waitFor("chest");
    if (picture) tour.picture(picture);
    tour.tap("chest");
    tour.waitUntil("the chest is open", [&] { return tour.find<CopyBoxPanel>() != nullptr; });
}

void waitForMap(Tour& tour, uint32_t mapId)
{
    tour.waitUntil("the map has loaded, and takes touches", [=] {
        return PlayerDataProxy::getPlayer().mapId == mapId && !g_MapScene->isLoading() && !g_MapScene->rests();
    });
}

}  // namespace desktop
