#pragma once
// The page of one group of rebirth copies: difficulties, rewards, bonuses, two remembered battles, and the way into the fight.
// It shows the last reply; while another difficulty is asked for, nothing can be fought or bought.
#include "core/ui/LiveWindow.h"
#include "fight/rebirth/RebornController.h"
#include "fight/rebirth/rebirthParts.h"

namespace zav {

struct RebornCopyInfo;

inline constexpr std::string_view kRebirthBonusesChanged = "Reborn_buff_change";  // the page's ProtocolRebirthGroupInfo
inline constexpr std::string_view kRebirthPageLeaves = "RFightView_remove_tip";

class RFightView : public LiveWindow<RFightView, RebirthPage> {
public:
    RFightView(uint32_t chapterId, const ProtocolRebirthInfo& group);
    void close() override;

private:
    void addTabs();
    void addBonuses();
    void addBattles();
    void setSelectedIndex(uint8_t difficulty);
    void changeFightMsg(const ProtocolRebirthGroupInfo& info);
    void changeBuff();
    void showRewards();

    bool takesTap();
    bool mayFight() const;
    const RebornCopyInfo* copy() const;  // of the difficulty that is shown; null when the table has none
    void buy(bool withGold);
    void fight();

    const uint32_t chapterId_;
    const ProtocolRebirthInfo group_;
    uint8_t asked_ = kNoDifficulty;
    ProtocolRebirthGroupInfo info_;
    engine::Node* rewards_ = nullptr;
    Throttle tapping_;
};

}  // namespace zav
