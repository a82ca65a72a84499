#include "activity/awards/StageRewardTemplateMgr.h"

namespace zav {

StageRewardTemplateMgr g_StageRewardTplMgr;

StageRewardTemplate StageRewardTemplate::read(const XmlRow& row)
{
    const auto reward = [&](const char* type, const char* id, const char* count) {
        return RewardVO{.type = row[type], .value = row[id], .count = row[count]};
    };
    return {
        .id = row["id"],
        .level = row["level"],
        .name = row["name"],
        .text = row["text"],
        .type = row["type"],
        .conditioncoe = row["conditioncoe"],
        .rewards = {reward("rewardtype1", "rewarditemid1", "rewardnum1"), reward("rewardtype2", "rewarditemid2", "rewardnum2"),
                    reward("rewardtype3", "rewarditemid3", "rewardnum3")}};
}

bool StageRewardTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) { rows.read(root, Repeated::keepsFirst, &StageRewardTemplate::id); });
}

}  // namespace zav
