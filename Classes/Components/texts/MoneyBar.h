#pragma once
// What the hero has to pay with: boxes in a row, each with a picture and an amount that keeps itself up to date.
//
//     moneyBar({Purse::gold(), Purse::silver()});                            // in the title bar of a UIWindow2
//     put({20, 290}, make<MoneyBar>(std::vector{Purse::gold(), fragments}));  // anywhere else, by its lower left corner
#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

struct Purse {
    std::string_view icon;  // a frame; "": none
    std::function<std::string()> text;
    std::string_view changed;  // the notification

    static Purse gold();
    static Purse exactGold();  // never shortened
    static Purse silver();
    static Purse prestige();
    static Purse beastPower();
    static Purse shadowPills();
};

class MoneyBar : public engine::Node {
public:
    explicit MoneyBar(const std::vector<Purse>& purses, float boxWidth = 100);
};

}  // namespace zav
