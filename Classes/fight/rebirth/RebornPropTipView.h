#pragma once
// Buying a bonus for a rebirth copy: a chosen one for gold, as often as the player likes, or a random one for sophistication.
#include "fight/rebirth/RebornController.h"
#include "fight/rebirth/rebirthParts.h"

namespace zav {

class RebornPropTipView : public RebirthPage {
public:
    RebornPropTipView(const RebirthStage& stage, const ProtocolRebirthGroupInfo& group, bool withGold);
    static void tellAllCapped();

private:
    void setYueli();
    void setGold();
    void addChoice(RFightBuffType bonus);
    void refreshView(const ProtocolRebirthGroupInfo& group);
    std::optional<RFightBuffType> selected() const;  // none when nothing is for sale

    const RebirthStage stage_;
    ProtocolRebirthGroupInfo group_;
    RFightBuffType chosen_ = kAttackBonus;  // by the last tap
};

}  // namespace zav
