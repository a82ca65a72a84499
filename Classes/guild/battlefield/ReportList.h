#pragma once
// Single fights of the war, one a line, the oldest on top, each with a link that replays it.
#include "Components/lists/RowList.h"
#include "guild/war/FamilyBattleData.h"

namespace zav {

class ReportList : public RowList {
public:
    ReportList(engine::Size view, WarView reader);  // whose side words the lines

    void addReport(const FightReportInfo& report);

private:
    const int wording_;
};

}  // namespace zav
