#pragma once
// The gift for the first recharge, as a page of the activity centre.
#include "activity/centre/GiftCard.h"

namespace zav {

class FirstRechargeGift : public GiftCard {
public:
    FirstRechargeGift();

private:
    bool hasRecharged_;
};

}  // namespace zav
