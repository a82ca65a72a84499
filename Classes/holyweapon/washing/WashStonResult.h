#pragma once
// The attributes that one wash has rolled, as a column of 81 x 141.
#include "Components/windows/Form.h"
#include "holyweapon/PlayerHolyWeapon.h"

namespace zav {

class WashStonResult : public Form {
public:
    static constexpr engine::Size kSize{81, 141};
    WashStonResult(int index, const WashStone& result);

    void setChosen(bool isChosen) { highlight_->setVisible(isChosen); }
    const int index;

private:
    engine::Node* highlight_;
};

}  // namespace zav
