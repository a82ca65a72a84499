#pragma once
// A fighting power as the arena's windows show it.
#include "core/text/Language.h"

#include <cstdint>

namespace zav {

// In full, or from the given value on in ten thousands.
inline std::string powerText(uint32_t power, uint32_t shortFrom = 100'000)
{
    constexpr int kTenThousands = 11017;
    return power < shortFrom ? std::to_string(power) : std::to_string(power / 10'000) + text(kTenThousands);
}

}  // namespace zav
