#pragma once
// The VIP levels, one to a page: what each allows, and its gift bag for gold.
#include "Components/windows/Form.h"

namespace zav {

class RechargeTabVIPPay : public Form {
public:
    explicit RechargeTabVIPPay(int startLevel);
};

}  // namespace zav
