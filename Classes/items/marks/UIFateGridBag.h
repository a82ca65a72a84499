#pragma once
// The right half of the mark tab: the sixteen places of the mark bag, merging them all, and the way to the hunt.
#include "Components/windows/Form.h"

namespace zav {

class UIFateGridBag : public Form {
public:
    inline static bool isNeedGuide = false;  // the marks are new to the player: the next view points to the hunt

    UIFateGridBag();

private:
    void askToMergeAll();
    void goHunting();
};

}  // namespace zav
