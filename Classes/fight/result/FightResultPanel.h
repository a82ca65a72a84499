#pragma once
// What a battle has brought, as the player sees it: one in which he was attacked and held is a win. After a defeat it asks the
// server for his weakest system and shows it as advice. Places count from the middle of the screen.
#include "Components/windows/TouchPanel.h"

namespace zav {

class PartnerInfoItem;
struct FightMsgVO;

inline constexpr std::string_view kReplayFight = "FightReplay";
inline constexpr std::string_view kCloseFightResult = "FIGHT_RESULT_PANEL_CLOSE";  // with an int, 0

class FightResultPanel : public UIPopupWindow {
public:
    explicit FightResultPanel(const FightMsgVO& report);
    void onExit() override;

private:
    void showWin(const FightMsgVO& report);
    void showChallengeWin(const FightMsgVO& report, bool hasHeld);
    void showDefeat(const FightMsgVO& report, bool wasAttacked);
    void showStrongholdWar(const FightMsgVO& report);

    void addHeadline(std::string_view frame);
    void addGuide(const std::string& girl);
    void addAdvice();
    void addConsolation(const FightMsgVO& report, bool wasRobbed);
    void addCondition(uint32_t rebirthCopyId);
    void addButtons();
    PartnerInfoItem* addPartnerRow(int index);
};

}  // namespace zav
