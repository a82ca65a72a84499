#pragma once
// The page of the recharge window on which money is paid: a banner, and the pay levels in three columns.
#include "Components/windows/Form.h"

namespace zav {

class RowList;

class RechargeTabVipRights : public Form {
public:
    explicit RechargeTabVipRights(std::function<void()> closeWindow);

    static std::string priceText(float price, int channel);

private:
    void setFirstRechargeIcons(engine::Size banner);
    void vipLevelChanged_callBack();
    void setDisplay();

    RowList* list_;
    size_t shown_ = 0;  // pay levels
};

}  // namespace zav
