#pragma once
// The small window in which a daily welfare is claimed: the salary, the arena's rank reward, or silver for gold. Only touch
// gold has a way back; the others go with their parent or when nothing is left to claim, and leave its buttons free.
#include "Components/windows/WindowFrame.h"
#include "activity/helper/tiles.h"
#include "core/ui/LiveWindow.h"

namespace zav {

// Gold for so many touches, from the one with this number on. The first of a day is 1.
uint32_t touchUsedGold(uint32_t first, uint32_t touches);

class PromotionRewardLayer : public LiveWindow<PromotionRewardLayer, WindowFrame> {
public:
    explicit PromotionRewardLayer(ePromotionType type);
    const ePromotionType type;

private:
    void addSalary();
    void addArenaReward();
    void addClaim(std::string_view icon, const std::string& caption, Text why, Text what);
    void addTouchGold();
    void addWallet();
    void addTouchButtons();
    void backCallBack();
};

}  // namespace zav
