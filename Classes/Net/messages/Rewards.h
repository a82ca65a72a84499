#pragma once
// Rewards as they stand inside many messages.
#include "Net/PacketIo.h"
#include "core/data/RewardVO.h"

namespace zav::Util {

inline RewardVO parseRewardVO(PacketReader& in, bool withId = false)
{
    return {.id = withId ? in.u32() : 0, .type = in.u8(), .value = in.u32(), .count = in.u32(), .extra = in.u32()};
}

// An 8-bit count and that many.
inline std::vector<RewardVO> parseRewards(PacketReader& in, bool withId = false)
{
    return in.list(in.u8(), [&] { return parseRewardVO(in, withId); });
}

}  // namespace zav::Util
