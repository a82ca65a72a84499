#pragma once
// The gift for the first recharge. Its one button leads to the recharge window until the hero has paid enough, then it claims.
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class FirstRechargeNewLayer : public LiveWindow<FirstRechargeNewLayer, UIPopupWindow> {
public:
    FirstRechargeNewLayer();

private:
    void setgiftIcons(float room);
    void addButton();
    void close() { PopUpManager::removePopUp(this); }

    std::vector<std::string> rewardNames_;
};

}  // namespace zav
