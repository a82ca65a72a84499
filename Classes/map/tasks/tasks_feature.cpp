// What the tasks and the talk with NPCs plug into the game.
#include "Net/messages/CopyMessages.h"
#include "Net/postMessage.h"
#include "map/tasks/MAutumnView.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/tasks/TaskPanel.h"

namespace zav {

namespace {

template <class Window>
Dialogue open(uint32_t)
{
    PopUpManager::addPopUp(engine::make<Window>());
    return Dialogue::closes;
}

void forgetTasks()
{
    TaskController::stopRoute();
    TaskDataProxy::clear();
}

}  // namespace

const Feature& tasksFeature()
{
    static const Feature feature{
        .name = "tasks",
        .packets = {route({{kWatchMoon, kAskMoon}, kAskScore, kAskSpending}, onFestivalPacket), postMessage<PSVRTaskList>(),
                    postMessage<PTakeTask>(), postMessage<PRewardTask>(), postMessage<PCancelTask>(),
                    postMessage<PSVRTaskUpdate>()},
        .leavingWorld = {{Leaving::taskController, forgetTasks}},
        .npcFunctions = {{npcShowsMoon, open<MAutumnView>}, {npcListsTasks, open<TaskPanel>}},
    };
    return feature;
}

}  // namespace zav
