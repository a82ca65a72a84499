#pragma once
// "Config/levelupreward.dat": awards for reaching a level or finishing a task.
#include "core/config/Table.h"
#include "core/data/RewardVO.h"

#include <array>

namespace zav {

struct StageRewardTemplate {
    enum Type : uint32_t { forTask = 1, forLevel };
    uint32_t id, level;
    std::string name, text;
    uint32_t type;
    uint32_t conditioncoe;  // the task or the level
    std::array<RewardVO, 3> rewards;
    static StageRewardTemplate read(const XmlRow& row);
};

struct StageRewardTemplateMgr {
    bool LoadConfig(const std::string& file);
    Table<StageRewardTemplate> rows;
};

extern StageRewardTemplateMgr g_StageRewardTplMgr;

}  // namespace zav
