#include "map/tasks/DialogPanel.h"

#include "Components/pictures/Portrait.h"
#include "Components/questions/Alert.h"
#include "Net/ProtocolNames.h"
#include "Net/messages/CopyMessages.h"
#include "Net/messages/awaitedReplies.h"
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "map/scene/MapDataProxy.h"
#include "map/tasks/DialogLabelItemRenderer.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/tasks/taskRewards.h"

#include <cstdlib>

namespace zav {

using namespace engine;

namespace {
constexpr int kNotYet = 2528, kRewards = 3008;
constexpr size_t kMostEntries = 5;
constexpr Point kTalk{130, 160};
constexpr std::string_view kRefresh = "refresh";

bool isListed(const NPCFuncVO& function)
{
    if (function.functionid == npcRecruits) return PlayerDataProxy::isModuleOpen(kRecruitModule);
    return function.functionid != npcHuntsMarks || PlayerDataProxy::isModuleOpen(kMarksModule);
}
}  // namespace

DialogPanel::DialogPanel(const NpcVO& npc)
    : LiveWindow(0), npc_(*npc.getConfigNPCVO()), npcUid_(std::strtoull(npc.id.c_str(), nullptr, 10))
{
    const Rect panel = add(make<Sprite>(getUISpriteFrame("taskpanelbg")), director().center())->bounds();
    setOrigin(panel.origin);
    closeButton({panel.size.width - 18, panel.size.height}, [this] { close(); });
    Sprite* shadow = picture({61, 52}, "roleshadow");
    shadow->setOpacity(191);
    shadow->setScale(0.5f);
    put({61, 113}, make<Portrait>(npc.modelId, Size{80, 130}));
    label({61, 25}, npc_.name, kCentredText);
    talk_ = label(kTalk, "", {.wrapsAt = 200, .highest = 66});
    content_ = put({0, 0}, make<Form>());
    entries_ = put({0, 0}, make<Menu>(Menu::Items{}, 0));
    showFunctionAndTasks();

    // The replies too: after a refusal nothing else would bring the entries back.
    for (auto name :
         {kTasksChanged, kTaskAdded, GetProtocolNameByCMD(PTakeTask::code), GetProtocolNameByCMD(PRewardTask::code)})
        observe(this, name, [this] { refreshSoon(); });
    for (auto request : {PTakeTask::code, PRewardTask::code})
        onMissedReply(this, request, [this] {
            if (entries_->children().empty()) showFunctionAndTasks();
        });
}

// --- what it shows

void DialogPanel::showFunctionAndTasks()
{
    clearEntries();
    talk_->setString(npc_.dialog);
    for (TaskVO* task : TaskDataProxy::getTasksByNpcTypeId(npc_.id)) {
        task->dialogueStep = 0;
        if (hasRoom()) showTask(*task);
    }
    for (const NPCFuncVO& function : npc_.functions)
        if (hasRoom() && isListed(function)) addEntry([this, function] { onFunction(function); })->setFuncData(function);
}

void DialogPanel::showTask(const TaskVO& task)
{
    addEntry([this, id = task.taskId] { onTask(id); })->setTaskData(task);
}

void DialogPanel::clearEntries()
{
    content_->removeAll();
    entries_->removeAll();
}

bool DialogPanel::hasRoom() const { return entries_->children().size() < kMostEntries; }

DialogLabelItemRenderer* DialogPanel::addEntry(std::function<void()> onTap)
{
    const auto above = float(entries_->children().size());
    return entries_->add(make<DialogLabelItemRenderer>(std::move(onTap)), kTalk - Point{6, 56 + 22.5f * above});
}

void DialogPanel::refreshSoon()
{
    after(this, 0.25f, kRefresh, [this] {
        if (TaskDataProxy::getTasksByNpcTypeId(npc_.id).empty()) return close();
        showFunctionAndTasks();
    });
}

// --- taps

void DialogPanel::onTask(uint32_t id)
{
    if (TaskDataProxy::isInState(id, taskLocked)) return Alert::show(text(kNotYet), 2, kWarningIcon);
    unschedule(this, kRefresh);
    clearEntries();
    TaskVO* task = TaskDataProxy::getKnownTask(id);
    if (!task || (task->state != taskOffered && task->state != taskReached)) return refreshSoon();

    const bool isOffered = task->state == taskOffered;
    if (std::exchange(task->dialogueStep, 1) == 0) {
        talk_->setString(isOffered ? task->getTaskClientVO()->processdialog : task->getTaskClientVO()->finisheddialog);
        showTask(*task);
        showTaskRewards(*content_, *task, kTalk - Point{8, 108}, 36);
        content_->label(kTalk - Point{0, 108}, text(kRewards), {.color = kOrangeText});
        return;
    }
    log(isOffered ? "接%d任务" : "还%d任务", id);
    isOffered ? PTakeTask::send(id, npcUid_) : PRewardTask::send(id, npcUid_);
}

void DialogPanel::onFunction(const NPCFuncVO& function)
{
    unschedule(this, kRefresh);
    if (mapData().isInFight) return;
    const int kind = function.functionid;
    if (kind == npcBlesses || kind == npcTakesGiftCards) return close();
    if (runNpcFunction(kind, kind == npcLeadsToBoss ? function.parameter : function.functionparameter) == Dialogue::closes)
        close();
}

}  // namespace zav
