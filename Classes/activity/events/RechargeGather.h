#pragma once
// The accumulated recharge: how long it lasts, what the hero has recharged meanwhile, and the tiers that he has not claimed.
#include "activity/recharge/RechargeNewLayer.h"

namespace zav {

class RowList;

class RechargeGather : public LiveWindow<RechargeGather, VipFrame> {
public:
    RechargeGather();

private:
    void addTimeLeft();
    void addRechargeLine();
    void refreshRechargeGatherList();
    void onClaimed(uint32_t tier);
    void goTo(RechargeTab tab);

    RowList* list_;
};

}  // namespace zav
