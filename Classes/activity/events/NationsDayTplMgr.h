#pragma once
// The stages of the national day's score: "Config/nationalday.dat". Their scores rise with their ids.
#include "core/config/Table.h"

namespace zav {

struct AccuScoreReward {
    int32_t id;
    uint32_t score;
    uint8_t rewardtype;
    int32_t rewarditemid, rewardnum;
    static AccuScoreReward read(const XmlRow& row);
};

class NationsDayTplMgr {
public:
    bool LoadConfig(const std::string& file);
    const AccuScoreReward* GetScoreRewardById(int32_t id) const { return stages_.find(id); }
    const AccuScoreReward* GetCurStageScoreReward(uint32_t score) const;   // null before the first
    const AccuScoreReward* GetNextStageScoreReward(uint32_t score) const;  // null after the last
    uint32_t GetMaxScoreReward() const;                                    // the highest score; 0 without stages

private:
    Table<AccuScoreReward, int32_t> stages_;
};

extern NationsDayTplMgr g_NationsDayTplMgr;

}  // namespace zav
