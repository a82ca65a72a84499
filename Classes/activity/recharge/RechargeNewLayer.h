#pragma once
// The recharge window: how far the hero is from his next VIP level, and below it either what money buys or the VIP levels with
// their gift bags.
#include "activity/recharge/VipFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

enum class RechargeTab { pay, vipGifts };

class RechargeNewLayer : public LiveWindow<RechargeNewLayer, VipFrame> {
public:
    static void open(RechargeTab tab = RechargeTab::pay);  // unless it is open
    explicit RechargeNewLayer(RechargeTab tab = RechargeTab::pay);

private:
    void addProgress();
    void setDisplay(RechargeTab tab);

    RechargeTab tab_ = RechargeTab::pay;
    engine::Node* content_;
};

}  // namespace zav
