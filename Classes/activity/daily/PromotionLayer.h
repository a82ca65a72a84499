#pragma once
// The hub's page of daily welfare: salary, the arena's rank reward, touch gold, flowers and vigour.
#include "activity/helper/HelperLayer.h"
#include "activity/helper/HelperMenu.h"

namespace zav {

class PromotionLayer : public LiveWindow<PromotionLayer, HelperPage> {
public:
    PromotionLayer();

private:
    void promotionCallBack(const stHelperInfo& row);
    void openReward(ePromotionType type, bool isDue);
};

}  // namespace zav
