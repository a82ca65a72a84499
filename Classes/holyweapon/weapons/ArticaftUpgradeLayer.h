#pragma once
// The window in which a weapon grows by eating others: the weapon and its food on the left, on the right what it may eat.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class ArticaftUpgradeLayer : public LiveWindow<ArticaftUpgradeLayer, WindowFrame> {
public:
    explicit ArticaftUpgradeLayer(uint64_t targetUid);
};

}  // namespace zav
