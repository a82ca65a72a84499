#pragma once
// How other services write to the player. The mail is kept until he deletes it, and the client hears of it at once.
//
//     sendMail(visit, "竞技场奖励", "恭喜你进入前十！", {{.type = uint8_t(RewardType::gold), .count = 50}});
#include "core/data/RewardVO.h"

#include <string>
#include <vector>

namespace zav::sandbox {

class Visit;

void sendMail(Visit& visit, const std::string& theme, const std::string& content, const std::vector<RewardVO>& goods = {});

}  // namespace zav::sandbox
