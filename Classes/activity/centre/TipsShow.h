#pragma once
// The tip of the centre's pages for rewards that are neither items nor marks, and the plain icon of a reward.
#include "Components/windows/PassingTip.h"
#include "activity/looks.h"

namespace zav {

struct ActRewardTpl;

struct ShowTipsContents {
    std::string title, body;
};

class TipsShow : public PassingTip {
public:
    enum Mode { amount, rarity };  // the body, or six fixed lines in its place
    TipsShow(const ShowTipsContents& contents, Mode mode);

    void standOn(engine::Point world);  // above an icon; once it has a parent
};

// Money or points with their count. It takes the touches on its picture and does nothing with them.
class SignRewardNode : public engine::TouchNode {
public:
    explicit SignRewardNode(const ActRewardTpl& reward);
    bool touchBegan(const engine::Touch&) override;

private:
    engine::Node* icon_;
};

}  // namespace zav
