#pragma once
// How well a copy was cleared, and what the formation has gained. Its button lets the chest fall.
#include "Components/windows/TouchPanel.h"

namespace zav {

struct PSVRCopyScore;

class CopyScorePanel : public UIPopupWindow {
public:
    explicit CopyScorePanel(const PSVRCopyScore& score);

private:
    void showGains(const PSVRCopyScore& score);
    void countUpTo(int points);
    void showStars(const char* place, int lit, const char* frame);
    void showGrade(int grade);
};

}  // namespace zav
