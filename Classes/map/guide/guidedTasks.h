#pragma once
// The tasks in which the guide shows what to press.
#include <cstdint>

namespace zav {

inline constexpr uint32_t kFirstTask = 1, kFirstCopyTask = 2, kFirstRecruitTask = 10, kLastLedTask = 16,
                          kSecondRecruitTask = 22;

}  // namespace zav
