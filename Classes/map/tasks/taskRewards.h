#pragma once
// What a task gives.
#include "core/data/RewardVO.h"
#include "engine/base/Geometry.h"

#include <vector>

namespace zav {

class Form;
struct TaskConfigVO;
struct TaskVO;

std::vector<RewardVO> rewardsOf(const TaskConfigVO& task);

// As icons on a dark strip. `left` is the middle of the strip's left side; the icons begin `indent` further right.
void showTaskRewards(Form& form, const TaskVO& task, engine::Point left, float indent);

}  // namespace zav
