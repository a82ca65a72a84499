#include "guild/battlefield/FBMyBattleReport.h"

#include "guild/battlefield/ReportList.h"
#include "guild/war/FBStrongHoldIcon.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 12217;

void addSection(Form& window, float y, WarFamily StrongHoldInfo::*ourSide, WarView reader,
                const std::vector<FightReportInfo>& reports)
{
    window.box({9, y, 442, 110}, "bgPanel_A");
    window.box({96, y + 5.5f, 350, 99}, "bgPanel_B2");
    uint32_t holdId = 0;
    for (const StrongHoldInfo& hold : g_FamilyBattleData.holdList)
        if (hold.hasBothSides() && (hold.*ourSide).isMine()) holdId = hold.holdId;
    if (holdId != 0) window.put({53, y + 55}, make<FBStrongHoldIcon>(holdId));

    auto* list = window.put({101, y + 8}, make<ReportList>(Size{340, 94}, reader));
    for (const FightReportInfo& report : reports) list->addReport(report);
}

}  // namespace

FBMyBattleReport::FBMyBattleReport() : LiveWindow({460, 310}, text(kTitle))
{
    addSection(*this, 158, &StrongHoldInfo::defender, WarView::defenceMember, g_FamilyBattleData.defenceReports);
    addSection(*this, 41, &StrongHoldInfo::attacker, WarView::attackMember, g_FamilyBattleData.attackReports);
    closeButton(230, ButtonStyle::tip);
}

}  // namespace zav
