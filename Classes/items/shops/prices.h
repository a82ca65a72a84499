#pragma once
// Prices as the shops show them.
#include "Components/windows/Form.h"

namespace zav {

struct PlayerVO;

struct Price {
    std::string text;
    engine::Color color = engine::kWhite;
    // It is red while the hero has less than this in that purse.
    uint32_t amount = 0;
    uint32_t PlayerVO::*purse = nullptr;

    static Price inSilver(uint32_t amount);
    static Price inShadowPills(uint32_t amount);
};

void showPrice(Form& form, engine::Point at, const Price& price);  // follows the hero's money

}  // namespace zav
