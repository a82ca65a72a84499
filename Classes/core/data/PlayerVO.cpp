#include "core/data/PlayerVO.h"

#include "core/app/MapConfig.h"
#include "core/text/Language.h"
#include "engine/base/Notifications.h"

#include <algorithm>

namespace zav {

namespace {
constexpr int kDays = 7;
}

PlayerVO::PlayerVO()
{
    roleType = 99;
    speed = int(ROLE_SPEED);
}

void PlayerVO::setReward7Info(Reward7DayInfo info)
{
    rewardInfo_ = std::move(info);
    if (!hasReward()) return;
    engine::post(kSevenDaysOpen);
    rewardInfo_.day = std::min(rewardInfo_.day, kDays);
}

bool PlayerVO::changeReward7(int day)
{
    if (!rewardInfo_.rewardDays.insert(day).second) return false;
    engine::post(kSevenDaysRewarded, day);
    if (!hasReward()) engine::post(kSevenDaysClose);
    return true;
}

int PlayerVO::getCanRewardDay() const
{
    for (int day = rewardInfo_.day; day >= 1; --day)
        if (!isGetReward(day)) return day;
    return std::min(rewardInfo_.day + 1, kDays);
}

}  // namespace zav
