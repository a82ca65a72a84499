#include "map/tasks/TaskController.h"

#include "Components/questions/Alert.h"
#include "Components/windows/Form.h"
#include "Components/windows/UIWindow2.h"
#include "Net/ProtocolNames.h"
#include "Net/messages/CopyMessages.h"
#include "Net/messages/MapMessages.h"
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"
#include "core/data/PlayerDataProxy.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Notifications.h"
#include "map/MapMode.h"
#include "map/dungeons/dungeons.h"
#include "map/figures/RoleView.h"
#include "map/guide/guidedTasks.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/tasks/CopyTaskMenu.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/worldmap/WorldLayer.h"
#include "partner/partner.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kNpcIsNotHere = 2149, kTakeFailed = 2532, kHandInFailed = 2533, kCancelFailed = 2534, kNoSuchTask = 2535,
              kNoWayToGoal = 2536, kTaskIsLocked = 2537, kNoWayToNpc = 2538;
constexpr int kFirstTag = 3010, kFirstState = 3020, kTenThousands = 11017;

void refuse(int why) { Alert::show(text(why), 3, kWarningIcon); }

// --- what the server says

void tellChange()
{
    TaskController::refreshRightTopIcon();
    post(kTasksChanged);
}

void onList(const PSVRTaskList& list)
{
    TaskDataProxy::addTaskList(list.tasks);
    for (const TaskVO& task : list.tasks)
        if (task.taskId == kFirstRecruitTask && task.state == taskUnderWay) startRecruitGuide();
    tellChange();
}

void onTaken(const PTakeTask& reply)
{
    if (reply.result != 0) return refuse(kTakeFailed);
    if (reply.taskId == kFirstRecruitTask) startRecruitGuide();
    TaskDataProxy::takeTask(reply.taskId, reply.npcId);
}

void onHandedIn(const PRewardTask& reply)
{
    if (reply.result != 0) return refuse(kHandInFailed);
    TaskDataProxy::rewardTask(reply.taskId);
    tellChange();
}

void onCancelled(const PCancelTask& reply)
{
    if (reply.result != 0) return refuse(kCancelFailed);
    TaskDataProxy::cancelTask(reply.taskId);
}

void onUpdate(const PSVRTaskUpdate& update)
{
    TaskDataProxy::updateTask(update.task);
    tellChange();
}

// --- the icon

void showIconWhereItServes(bool mayAppear)
{
    CopyTaskMenu* icon = CopyTaskMenu::live();
    if (!icon) return;
    const int map = MapScene::mapType();
    if (map == kCopyMap || isBossMap(map)) icon->setVisibleAndEnabled(false);
    if ((map == kTownMap || map == kGuildMap) && mayAppear) icon->setVisibleAndEnabled(true);
}

// --- walking

void walkTo(const TaskFindVO* point, Point cellsBeside)
{
    if (!point) return TaskController::stopRoute();
    const Point target = footPoint(float(point->centerx) + cellsBeside.x, float(point->centery) + cellsBeside.y);
    g_MapScene->setHeroDistination(target.x, target.y, true);
}

}  // namespace

TaskController::TaskController()
{
    observe<PSVRTaskList>(this, nameOf<PSVRTaskList>(), onList);
    observe<PTakeTask>(this, nameOf<PTakeTask>(), onTaken);
    observe<PRewardTask>(this, nameOf<PRewardTask>(), onHandedIn);
    observe<PCancelTask>(this, nameOf<PCancelTask>(), onCancelled);
    observe<PSVRTaskUpdate>(this, nameOf<PSVRTaskUpdate>(), onUpdate);
    observe(this, kMapChanged, [] { showIconWhereItServes(true); });
    for (std::string_view windowsChanged : {kWindowOpened, kWindowClosed})
        observe(this, windowsChanged, [] { showIconWhereItServes(UIWindow2::refrenceIndex < 1); });
}

void TaskController::refreshRightTopIcon()
{
    if (CopyTaskMenu* icon = CopyTaskMenu::live()) icon->setTaskVO(TaskDataProxy::getFirstTask());
}

void TaskController::speakTo(const NpcVO& npc)
{
    const RoleView* hero = g_MapScene->getHeroView();
    if (hero && distance(hero->position(), footPoint(npc.posX, npc.posY)) <= cellWidth()) actionDialog(npc);
}

void TaskController::actionDialog(const NpcVO& npc)
{
    const ConfigNpcVO* row = npc.getConfigNPCVO();
    if (!row) return;
    for (const NPCFuncVO& function : row->functions) {
        const int kind = function.functionid;
        const bool actsAtOnce = kind == npcBlesses || (kind == npcTakesGiftCards && !ResourceManager::changeToTestSource);
        if (actsAtOnce) return void(runNpcFunction(kind, function.functionparameter));
    }
    if (DialogPanel* old = DialogPanel::live()) old->removeSelf();
    PopUpManager::addPopUp(true, make<DialogPanel>(npc));
}

// --- planning a route

void TaskController::initTaskPathFind(uint32_t taskId)
{
    if (g_MapScene) g_MapScene->stopHeroBaseWalking();
    stopRoute();
    const TaskVO* task = TaskDataProxy::getTaskVOById(taskId);
    if (!task) return refuse(kNoSuchTask);
    const TaskConfigVO* rules = task->getTaskConfigVO();
    const TaskClientConfigVO* places = task->getTaskClientVO();
    if (!rules || !places) return;

    if (task->state == taskOffered) return leadToNpc(places->acceptnpcid, taskId);
    if (task->state == taskReached) return leadToNpc(places->delivernpcid, taskId);
    if (task->state != taskUnderWay) return refuse(kTaskIsLocked);
    if (places->goaltype == goalIsNpc) return leadToNpc(places->goalid, taskId);
    if (places->goaltype != goalIsCopy) return;
    if (rules->tasktype != countsMonsters && rules->tasktype != countsCopies) return refuse(kNoWayToGoal);
    leadToCopy(places->goalid, taskId);
}

void TaskController::walkToNPC(uint32_t npcId, const std::function<void()>& onSetOut)
{
    stopRoute();
    leadToNpc(npcId, 0, onSetOut);
}

void TaskController::leadToNpc(uint32_t npcId, uint32_t taskId, const std::function<void()>& onSetOut)
{
    const TaskFindVO* point = MapModelLocator::getTaskFindVOById(npcId);
    if (!point) return refuse(kNoWayToNpc);
    startRoute(point->mapid, {SearchRoldNode::toNpc, npcId, taskId}, onSetOut);
}

void TaskController::leadToCopy(uint32_t copyId, uint32_t taskId)
{
    const ConfigCopyVO* copy = MapModelLocator::getCopyInfoById(copyId);
    if (!copy) return;
    if (copy->copytype == normalCopy) startRoute(copy->citymap, {SearchRoldNode::toCopy, copyId, taskId});
    if (copy->copytype == eliteCopy) openEliteCopies(copy->citymap, copyId);
}

void TaskController::startRoute(uint32_t mapId, const SearchRoldNode& walk, const std::function<void()>& onSetOut)
{
    if (!g_MapScene) return;
    const auto setOut = [onSetOut](const std::vector<SearchRoldNode>& route) {
        follow(route);
        if (onSetOut) onSetOut();
    };
    if (mapId == hero().mapId) return setOut({walk});
    const bool goesHome = MapScene::mapType() != kTownMap && mapId == hero().cityMapId;
    const SearchRoldNode journey{goesHome ? SearchRoldNode::bySwitch : SearchRoldNode::byWorldMap, mapId, walk.taskId};
    g_MapScene->leaveFor([=] { setOut({journey, walk}); });
}

void TaskController::follow(std::vector<SearchRoldNode> route)
{
    searchPaths = std::move(route);
    g_MapScene->changeSearchRoldIcon(true);
    g_MapScene->forgetTouchedRole();
    executeStep();
}

// --- following it

const SearchRoldNode* TaskController::currentStep() { return searchPaths.empty() ? nullptr : &searchPaths.front(); }

void TaskController::stopRoute()
{
    searchPaths.clear();
    if (g_MapScene) g_MapScene->changeSearchRoldIcon(false);
}

void TaskController::executeStep()
{
    const SearchRoldNode step = searchPaths.front();
    switch (step.kind) {
        case SearchRoldNode::toNpc:
            return walkTo(MapModelLocator::getTaskFindVOById(step.target), {0, -0.5f});
        case SearchRoldNode::toCopy:
            return walkTo(MapModelLocator::getTaskFindVO(kExitNpc, hero().mapId), {-1, 0.5f});
        case SearchRoldNode::byWorldMap:
            WorldLayer::openOnce();
            return;
        case SearchRoldNode::bySwitch:
            if (!PSwitchMap::send(step.target) && !MapScene::isChanging()) stopRoute();
    }
}

void TaskController::onMapLoaded()
{
    if (MapScene::mapType() != kTownMap || searchPaths.size() < 2 || searchPaths.front().target != hero().mapId)
        return stopRoute();
    searchPaths.erase(searchPaths.begin());
    executeStep();
}

void TaskController::onArrival()
{
    if (!getAutoRold()) return;
    const SearchRoldNode step = searchPaths.front();
    stopRoute();
    if (step.kind == SearchRoldNode::toCopy) openNormalCopies(step.target, step.taskId);
    if (step.kind != SearchRoldNode::toNpc) return;
    const NpcVO* npc = mapData().getNPCInfoByTypeId(step.target);
    if (!npc) return refuse(kNpcIsNotHere);
    speakTo(*npc);
}

// --- texts

std::string TaskController::getTaskTag(uint32_t category) { return category <= 2 ? text(kFirstTag + int(category)) : ""; }

std::string TaskController::getTaskStateStr(int state)
{
    return state >= taskOffered && state <= taskLocked ? text(kFirstState + state) : "";
}

std::string TaskController::getRewardStr(const RewardVO& reward)
{
    struct Wording {
        RewardType type;
        int text;
        bool shortens = false;
    };
    using enum RewardType;
    static constexpr Wording kWordings[] = {
        {gold, 2040, true}, {silver, 2041, true},     {fame, 2043},      {insight, 2044},
        {energy, 2045},     {experience, 2046, true}, {ninjaSoul, 2047}, {guildContribution, 12588}};
    for (const Wording& wording : kWordings) {
        if (wording.type != RewardType(reward.type)) continue;
        if (wording.shortens && reward.count > 100000) return text(wording.text, reward.count / 10000) + text(kTenThousands);
        return text(wording.text, reward.count);
    }
    const auto look = RewardType(reward.type) == item ? rewardLook(reward) : std::nullopt;
    return look ? formatText("%s+%d", look->name, reward.count) : formatText("＊＊+%d", reward.count);
}

}  // namespace zav
