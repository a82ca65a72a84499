#pragma once
// What a gift package holds, or which items may drop: two columns of rewards. A package among them opens over it.
#include "Components/windows/WindowFrame.h"
#include "core/data/RewardVO.h"
#include "core/ui/Aside.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class GiftsTipsLayer : public LiveWindow<GiftsTipsLayer, WindowFrame>, public Aside {
public:
    explicit GiftsTipsLayer(uint32_t packageItemId);  // empty when there is no such item
    explicit GiftsTipsLayer(const std::vector<uint32_t>& itemIds);

private:
    explicit GiftsTipsLayer(const std::vector<RewardVO>& rewards);
};

}  // namespace zav
