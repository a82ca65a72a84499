#pragma once
// What the result of a reply tells the player, as a table. The first row that fits is shown.
//
//     constexpr ResultToast kToasts[] = {
//         {202, 1565, kNoGold},
//         {202, 0, kBought, kNewsIcon},
//         {kAnyCode, 1501, kBagFull},
//         {206, kAnyRefusal, kErrorCode},  // without such a row, unlisted results are silent
//     };
//     if (toastResult(kToasts, packet.opcode(), reply.result)) return;
#include "Components/questions/Alert.h"
#include "core/text/formatText.h"

#include <cstdint>
#include <initializer_list>
#include <span>

namespace zav {

inline constexpr int kAnyCode = -1, kAnyRefusal = -1;
inline constexpr int kErrorCode = -1, kSilent = 0;  // in place of a text: that of Util::errorCodeShow(), or none

struct ResultToast {
    int code, result, textId;
    int icon = kRefusedIcon;
    float seconds = 3;
};

// True for a refusal: any result but 0, listed or not. The arguments fill the placeholders of whichever text it is.
bool toastResult(std::span<const ResultToast> table, uint16_t code, uint16_t result,
                 std::initializer_list<TextArgument> arguments = {});

}  // namespace zav
