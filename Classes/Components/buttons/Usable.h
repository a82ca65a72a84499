#pragma once
// When a button takes taps. Form's buttons have this built in; for any other control with setEnabled():
//
//     offWhileAwaited(buyItem, 202);
#include "Net/messages/awaitedReplies.h"
#include "engine/base/Notifications.h"

#include <cstdint>
#include <functional>
#include <utility>

namespace zav {

struct Usable {
    std::function<bool()> enabledIf = {};
    uint16_t waitsFor = 0;  // the code of the request that it leads to: off from the sending until any reply

    bool isNow() const { return !(waitsFor && isAwaited(waitsFor)) && (!enabledIf || enabledIf()); }
};

// Nobody else may enable or disable it: what else it depends on is `enabledIf`, asked now and whenever its wait begins or ends.
template <class Control>
void offWhileAwaited(Control* control, uint16_t request, std::function<bool()> enabledIf = {})
{
    const auto show = [control, usable = Usable{std::move(enabledIf), request}] { control->setEnabled(usable.isNow()); };
    engine::observe(control, kAwaitedChanged, [show, request, waits = isAwaited(request)]() mutable {
        if (std::exchange(waits, isAwaited(request)) != isAwaited(request)) show();
    });
    show();
}

}  // namespace zav
