#include "activity/events/NationsDayTplMgr.h"

#include "activity/activity.h"

#include <algorithm>
#include <ranges>

namespace zav {

NationsDayTplMgr g_NationsDayTplMgr;

AccuScoreReward AccuScoreReward::read(const XmlRow& row)
{
    return {.id = row["id"],
            .score = row["score"],
            .rewardtype = row["rewardtype"],
            .rewarditemid = row["rewarditemid"],
            .rewardnum = row["rewardnum"]};
}

bool NationsDayTplMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) { stages_.read(root, Repeated::keepsFirst, &AccuScoreReward::id); });
}

const AccuScoreReward* NationsDayTplMgr::GetCurStageScoreReward(uint32_t score) const
{
    for (const auto& [id, stage] : stages_ | std::views::reverse)
        if (stage.score <= score) return &stage;
    return nullptr;
}

const AccuScoreReward* NationsDayTplMgr::GetNextStageScoreReward(uint32_t score) const
{
    for (const auto& [id, stage] : stages_)
        if (stage.score > score) return &stage;
    return nullptr;
}

uint32_t NationsDayTplMgr::GetMaxScoreReward() const
{
    uint32_t highest = 0;
    for (const auto& [id, stage] : stages_) highest = std::max(highest, stage.score);
    return highest;
}

std::optional<uint32_t> nextNationalDayStage(uint32_t score)
{
    const AccuScoreReward* stage = g_NationsDayTplMgr.GetNextStageScoreReward(score);
    return stage ? std::optional(stage->score) : std::nullopt;
}

}  // namespace zav
