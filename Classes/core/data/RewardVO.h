#pragma once
// One reward as the server sends it.
#include <cstdint>

namespace zav {

enum class RewardType : uint8_t {
    gold,
    silver,
    item,
    fame,
    insight,
    energy,
    experience,
    ninjaSoul,
    secondGold,
    mark,
    partner,
    beastSoul,
    holyWeapon,
    gem,
    washStone,
    shadowPill,
    guildContribution,
    picture = 99,  // named by the caller
};

struct RewardVO {
    uint32_t id = 0;
    uint8_t type = 0;  // a RewardType, kept as it came
    uint32_t value = 0;
    uint32_t count = 0;
    uint32_t extra = 0;
};

}  // namespace zav
