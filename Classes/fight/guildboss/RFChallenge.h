#pragma once
// The window of the guild's reborn boss: a strip of all bosses, the selected one with his loot, and beside him what the guild
// still needs, or how the battle stands. While he is attacked or auctioned only the current one can be selected.
#include "core/ui/LiveWindow.h"
#include "fight/guildboss/RFData.h"
#include "fight/guildboss/RFScreen.h"

namespace zav {

class RFChallenge : public LiveWindow<RFChallenge, RFScreen> {
public:
    RFChallenge();
    void close() override;

private:
    void initScrollView();
    void addGroup(Form& strip, engine::Point at, const stBossAttr& group);
    void initBossHead();
    void choiceCallBack(int group);

    const stBossAttr* selected_ = nullptr;  // null when the table lacks the current group
    engine::Node* boss_ = nullptr;          // holds his picture
    RFTimerDelegate timer_;
};

}  // namespace zav
