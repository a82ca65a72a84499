#include "Components/questions/toastResult.h"

#include "Components/questions/Alert.h"
#include "core/text/Language.h"
#include "core/text/Util.h"

#include <algorithm>

namespace zav {

// 1900 to 1909 are the results of items/bag/giftCheck.cpp.
static int whyNotTaken(uint16_t result)
{
    constexpr int kNoSuchItem = 12303, kNotNow = 12304, kFirstWithoutRoom = 12305;
    if (result == 1525) return kNoSuchItem;
    if (result == 1533) return kNotNow;
    return result >= 1900 && result <= 1909 ? kFirstWithoutRoom + result - 1900 : kSilent;
}

bool toastResult(std::span<const ResultToast> table, uint16_t code, uint16_t result,
                 std::initializer_list<TextArgument> arguments)
{
    const auto row = std::ranges::find_if(table, [&](const ResultToast& toast) {
        return (toast.code == code || toast.code == kAnyCode) &&
               (toast.result == result || (toast.result == kAnyRefusal && result != 0));
    });
    const int textId = row == table.end() ? kSilent : row->textId == kWhyNotTaken ? whyNotTaken(result) : row->textId;
    if (textId != kSilent) {
        const std::string message =
            textId == kErrorCode ? Util::errorCodeShow(result) : formatText(Language::getLanguageById(textId), arguments);
        Alert::show(message, row->seconds, row->icon);
    }
    return result != 0;
}

}  // namespace zav
