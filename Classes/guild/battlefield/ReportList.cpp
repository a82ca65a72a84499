#include "guild/battlefield/ReportList.h"

#include "core/text/commonTexts.h"
#include "fight/arena/ArenaData.h"
#include "guild/war/pieces.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kReplay = 12187, kAsAttacker = 12188, kAsDefender = 12189, kWon = 12190, kAsOnlooker = 12192;
constexpr float kLine = 18;
}  // namespace

ReportList::ReportList(Size view, WarView reader)
    : RowList(view),
      wording_(attacks(reader)   ? kAsAttacker
               : defends(reader) ? kAsDefender
                                 : kAsOnlooker)
{
}

void ReportList::addReport(const FightReportInfo& report)
{
    auto* row = addRow(make<Form>(Size{size().width, kLine}));
    const std::string outcome = text(report.attackerWon ? kWon : kFailure);
    const auto line = markedText(wording_, report.attackerWon ? kGreenText : kRedText,
                                 {report.attackerRoleName, report.defenderRoleName, outcome});
    row->put({3, kLine / 2}, line)->setAnchor({0, 0.5f});
    link(*row, {size().width - 20, kLine / 2}, text(kReplay), {kCyanText},
         [id = report.reportId] { ArenaData::CmdCheckBattleReport(id); });
}

}  // namespace zav
