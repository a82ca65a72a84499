#pragma once
// The icons of towns and guild maps, in a row along the upper edge and a column along the right one. Which of them show, and
// where, follows from map, level and the states below in one place: arrange().
#include "mainui/screen/IconButton.h"

#include <set>

namespace zav {

class FunctionIcons : public engine::Node {
public:
    explicit FunctionIcons(const IconButton::Tap& onTap);

    void setDue(MainButton icon, bool isDue);  // of a moving icon: whether it has something to offer
    void onNewMap(bool isHome);
    void setGuiding(bool isGuiding);
    void arrange();

private:
    bool isShown(MainButton icon) const;

    std::vector<IconButton*> icons_;
    std::set<MainButton> due_ = {MainButton::activity, MainButton::firstRecharge};
    bool isHome_ = false, isGuiding_ = false;
};

}  // namespace zav
