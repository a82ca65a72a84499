#include "map/tasks/taskRewards.h"

#include "Components/pictures/UIRewardItemNode.h"
#include "Components/windows/Form.h"
#include "core/config/TaskTables.h"
#include "core/data/Records.h"

namespace zav {

std::vector<RewardVO> rewardsOf(const TaskConfigVO& task)
{
    std::vector<RewardVO> rewards;
    for (const TaskRewardVO& reward : task.rewards)
        rewards.push_back({.type = uint8_t(reward.rewardtype), .value = reward.itemid, .count = reward.count});
    return rewards;
}

void showTaskRewards(Form& form, const TaskVO& task, engine::Point left, float indent)
{
    engine::Sprite* strip = form.picture(left, "npcDialogItemBg");
    strip->setAnchor({0, 0.5f});
    strip->setScale(2.5f);
    strip->setOpacity(160);
    const float room = strip->bounds().size.width - indent;
    form.put({left.x + indent, left.y}, rewardIcons(rewardsOf(*task.getTaskConfigVO()), 48, room))->setAnchor({0, 0.5f});
}

}  // namespace zav
