#include "Components/questions/toastResult.h"

#include "Components/questions/Alert.h"
#include "core/text/Language.h"
#include "core/text/Util.h"

#include <algorithm>

namespace zav {

bool toastResult(std::span<const ResultToast> table, uint16_t code, uint16_t result,
                 std::initializer_list<TextArgument> arguments)
{
    const auto row = std::ranges::find_if(table, [&](const ResultToast& toast) {
        return (toast.code == code || toast.code == kAnyCode) &&
               (toast.result == result || (toast.result == kAnyRefusal && result != 0));
    });
    if (row != table.end() && row->textId != kSilent) {
        const std::string message = row->textId == kErrorCode ? Util::errorCodeShow(result)
                                                              : formatText(Language::getLanguageById(row->textId), arguments);
        Alert::show(message, row->seconds, row->icon);
    }
    return result != 0;
}

}  // namespace zav
