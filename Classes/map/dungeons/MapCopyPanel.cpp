#include "map/dungeons/MapCopyPanel.h"

#include "core/config/MapModelLocator.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "map/dungeons/SweepView.h"
#include "map/dungeons/VigourBar.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/Tutorial.h"
#include "map/scene/MapScene.h"
#include "map/tasks/TaskDataProxy.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kNoList = 2145;

// How often the copy has to be cleared until enough of the task's monsters are beaten; 0 when it does not help.
int runsFor(uint32_t taskId, const ConfigCopyVO& copy)
{
    const TaskVO* task = TaskDataProxy::getTaskVOById(taskId);
    const TaskConfigVO* rules = task ? task->getTaskConfigVO() : nullptr;
    if (!rules || rules->tasktype != countsMonsters) return 0;
    int inOneRun = 0;
    for (const TaskFindVO* point : MapModelLocator::getTaskFindsByMapId(copy.mapid))
        if (const ConfigNpcVO* monster = MapModelLocator::GetNpcCfgByID(point->npcid))
            inOneRun += int(std::ranges::count(monster->partners, rules->goal_param, &ConfigNpcPartner2VO::partnerid));
    const int missing = int(rules->goal_num) - int(task->progress);
    return inOneRun > 0 ? (missing + inOneRun - 1) / inOneRun : 0;
}
}  // namespace

MapCopyPanel::MapCopyPanel(uint32_t targetCopy, uint32_t taskId)
    : LiveWindow(normalCopy, {.area = {20, 25, 440, 250}, .columns = 5, .refusal = kNoList}, targetCopy), taskId_(taskId)
{
    setTitle("普通副本");
    put({120, 293}, make<VigourBar>([] { return !MapScene::isChanging(); }));
    const ConfigCopyVO* target = targetCopy ? MapModelLocator::getCopyInfoById(targetCopy) : nullptr;
    askForList(target ? target->citymap : hero().mapId);
}

std::function<void()> MapCopyPanel::sweepOf(const MapCopyVO& copy)
{
    if (copy.star == 0 || !PlayerDataProxy::isModuleOpen(kSweepModule)) return {};
    return [this, id = copy.copyId] { sweep(id); };
}

bool MapCopyPanel::teachesSweep() const
{
    return isTriggerOf(GuideKind::sweep, taskId_) && TaskDataProxy::isInState(taskId_, taskUnderWay);
}

void MapCopyPanel::sweep(uint32_t copyId)
{
    GameGuideController::removeMaskBgLayer();
    const ConfigCopyVO* copy = MapModelLocator::getCopyInfoById(copyId);
    if (MapScene::isChanging() || SweepView::live() || !copy) return;
    close();
    PopUpManager::addPopUp(make<SweepView>(copyId, copyId == targetCopy_ ? runsFor(taskId_, *copy) : 0));
}

}  // namespace zav
