#pragma once
// Name, value and description of a scene buff, under the role bar. Any touch closes it and passes on.
#include "Components/windows/PassingTip.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class BuffTips : public LiveWindow<BuffTips, PassingTip> {
public:
    explicit BuffTips(uint32_t buffId);  // empty when the table lacks it
    static void open(uint32_t buffId);   // on the main screen
};

}  // namespace zav
