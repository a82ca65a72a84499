#pragma once
// The icons of towns and guild maps, in a row along the upper edge and a column along the right one. Which of them show, and
// where, follows from map, level and the states below in one place: arrange().
#include "mainui/screen/IconButton.h"

#include <map>

namespace zav {

class FunctionIcons : public engine::Node {
public:
    explicit FunctionIcons(const IconButton::Tap& onTap);

    // Of a moving icon: whether it has something to offer. Of another one: whether it shows, until the hero's level decides
    // anew.
    void setDue(MainButton icon, bool isDue);
    bool isDue(MainButton icon) const;
    void decideAnew();
    void onNewMap(bool isHome);
    void setGuiding(bool isGuiding);
    void arrange();

private:
    bool isShown(MainButton icon) const;

    std::vector<IconButton*> icons_;
    std::map<MainButton, bool> due_ = {{MainButton::activity, true}, {MainButton::firstRecharge, true}};
    bool isHome_ = false, isGuiding_ = false;
};

}  // namespace zav
