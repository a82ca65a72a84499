#pragma once
// What lies in the chest of a copy, and the button that takes it.
#include "Components/windows/WindowFrame.h"
#include "core/data/RewardVO.h"

namespace zav {

class CopyBoxPanel : public WindowFrame {
public:
    CopyBoxPanel(uint32_t boxId, const std::vector<RewardVO>& rewards);
};

}  // namespace zav
