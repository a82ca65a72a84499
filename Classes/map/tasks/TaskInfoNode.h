#pragma once
// The right side of the task window: one task's description, goal, progress and rewards.
#include "Components/windows/Form.h"

namespace zav {

struct TaskVO;

class TaskInfoNode : public Form {
public:
    TaskInfoNode(const TaskVO& task, std::function<void()> onFind);  // one that the tables know

private:
    void heading(engine::Point corner, int caption);
    void showGoal(const TaskVO& task, std::function<void()> onFind);
};

}  // namespace zav
