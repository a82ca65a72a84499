#pragma once
// The task window: the tasks that the hero has taken, those that he may take, and all about the chosen one.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

#include <array>

namespace zav {

class RowList;
class TaskItemRenderer;

class TaskPanel : public LiveWindow<TaskPanel, UIWindow2> {
public:
    TaskPanel();

private:
    void showTab(size_t tab);
    void updateList();
    void select(const TaskItemRenderer* chosen);  // null: none

    std::array<UIButton3*, 2> tabs_ = {};
    RowList* list_;
    std::vector<TaskItemRenderer*> rows_;
    engine::Node* details_;
};

}  // namespace zav
