#include "map/tasks/TaskPanel.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/DrawnShapes.h"
#include "core/config/TaskTables.h"
#include "engine/base/Notifications.h"
#include "map/tasks/TaskController.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/tasks/TaskInfoNode.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTabCaptions[] = {8018, 8019};  // taken, to be taken
constexpr Point kCorner{20, 35};
constexpr Size kList{163, 225}, kRow{kList.width, kList.height / 6};
}  // namespace

class TaskItemRenderer : public Form {
public:
    explicit TaskItemRenderer(const TaskVO& task) : Form(kRow), taskId(task.taskId)
    {
        normal_ = put(kRow.center(), make<NineSlice>(getUISpriteFrame("taskItembg"), Size{157, 30}));
        chosen_ = picture(kRow.center(), "taskItembg_touched");
        const std::string tag = TaskController::getTaskTag(task.getTaskConfigVO()->taskcatag);
        label({9, kRow.height / 2}, formatText("%s %s", tag, task.getTaskClientVO()->taskname));
        label({kRow.width - 9, kRow.height / 2}, TaskController::getTaskStateStr(task.state),
              {.color = task.state == taskUnderWay || task.state == taskLocked ? kRedText : kGreenText, .anchor = {1, 0.5f}});
    }
    void setSelected(bool selected)
    {
        normal_->setVisible(!selected);
        chosen_->setVisible(selected);
    }

    const uint32_t taskId;

private:
    Node *normal_, *chosen_;
};

TaskPanel::TaskPanel()
{
    setTitle("任务");
    box({19, 33, 442, 240}, "UIAreaBk");
    for (size_t tab = 0; tab < tabs_.size(); ++tab)
        tabs_[tab] = button({kCorner.x + 125 + 80 * float(tab), 293}, text(kTabCaptions[tab]), [this, tab] { showTab(tab); },
                            {.style = ButtonStyle::plain});
    const Rect list(kCorner + Point{5, 5}, kList);
    put(list.center(), make<GraphShapeSquare>(kList, Color{21, 11, 11}, 160));
    list_ = put(list.origin, make<RowList>(kList));
    box({kCorner + Point{172, 5}, {263, kList.height}}, "taskRightBg");
    details_ = put(kCorner + Point{171, 0}, make<Node>());

    showTab(0);
    observe(this, kTasksChanged, [this] {
        details_->rest();  // it shows another task, which he may not want to give up
        updateList();
    });
}

void TaskPanel::showTab(size_t tab)
{
    for (size_t i = 0; i < tabs_.size(); ++i) {
        tabs_[i]->setButtonSelected(i == tab);
        tabs_[i]->setColor(i == tab ? kWhite : kGray);
    }
    updateList();
}

void TaskPanel::updateList()
{
    list_->clear();
    rows_.clear();
    for (const TaskVO* task : tabs_[0]->isSelected() ? TaskDataProxy::getReceiveTask() : TaskDataProxy::getCanReceiveTask()) {
        auto row = make<TaskItemRenderer>(*task);
        rows_.push_back(list_->addRow(row, [this, row = row.get()] { select(row); }));
    }
    select(rows_.empty() ? nullptr : rows_.front());
}

void TaskPanel::select(const TaskItemRenderer* chosen)
{
    for (TaskItemRenderer* row : rows_) row->setSelected(row == chosen);
    details_->removeAll();
    const TaskVO* task = chosen ? TaskDataProxy::getKnownTask(chosen->taskId) : nullptr;
    if (!task) return;
    details_->add(make<TaskInfoNode>(*task, [this, id = task->taskId] {
        close();
        TaskController::initTaskPathFind(id);
    }));
}

}  // namespace zav
