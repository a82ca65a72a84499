#pragma once
// The buttons under a battle: its speed, as far as the VIP level allows, and skipping it. A first viewing may be skipped only
// from VIP 3 on, and only after a countdown.
#include "Components/windows/Form.h"

namespace zav {

class FightControls : public Form {
public:
    FightControls(int fightType, int vipLevel, bool isReplay, std::function<void()> skip);

private:
    void addSkip(engine::Point at, std::function<void()> skip);
    void addSpeed(engine::Point at, int highest);
    void addLockedSpeed(engine::Point at);
    engine::MenuItem* addButton(engine::Point at, std::string name, Text caption, engine::MenuItem::Tap onTap,
                                const Usable& usable = {});

    int countdown_ = 0;  // seconds
};

}  // namespace zav
