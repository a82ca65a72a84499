#pragma once
// What the two windows of the guild's boss stand on: wood all over the screen, their layout in its middle, a close button and
// a line that tells the time.
#include "Components/windows/TouchPanel.h"

namespace zav {

class RFScreen : public TouchPanel {
public:
    virtual void close();

protected:
    // `timeText` gives the id of the line's text, whose placeholder is the countdown; 0: the line is empty.
    RFScreen(const std::string& layout, std::function<int()> timeText);
};

}  // namespace zav
