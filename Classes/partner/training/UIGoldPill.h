#pragma once
// The gold pill panel of the role window, for the partner who is shown: a tab for each group, a line for each of its levels. A
// tap on a line's pill takes the next one.
#include "Components/windows/Form.h"

namespace zav {

class UIGoldPill : public Form {
public:
    UIGoldPill();

private:
    void addLine(uint8_t level);
    void addCells(uint8_t level, engine::Point first);
    void addTabs();
    void take(uint8_t level);

    inline static uint8_t group_ = 0;  // the next panel opens with it too
};

}  // namespace zav
