#pragma once
// "Config/achievement.dat": every achievement that the server can report.
#include "core/config/Table.h"

#include <array>
#include <set>

namespace zav {

enum class AchieveDifficultyType : uint8_t { easy = 1, medium, hard };

struct AchieveTemplate {
    struct Parameter {
        uint32_t value = 0;              // the leading number of "3-5-8"
        std::set<uint32_t> values = {};  // and all of them
    };
    struct Requirement {
        uint32_t type = 0;
        std::string description = {};
        std::array<Parameter, 5> parameters = {};
    };

    uint32_t id;
    std::string name;
    uint32_t point;
    AchieveDifficultyType type;
    std::string description, icon;
    uint32_t limit_num;              // not 0: only so many can earn it
    uint32_t valid_days, open_year;  // either not 0: it runs out
    uint32_t message_id, max_level_limit;
    std::array<Requirement, 4> requirements;
    uint8_t reward_type;
    std::string reward_icon;
    uint8_t reward_quality;
    std::string reward_title, reward_desc;
    uint8_t reward_audiences;
    uint32_t reward_id;
    uint32_t reward_parameter;  // how many
    static AchieveTemplate read(const XmlRow& row);
};

class AchievementConfig {
public:
    bool LoadConfig(const std::string& file);
    const AchieveTemplate* GetAchieveTpl(uint32_t id) const { return rows_.find(id); }

private:
    Table<AchieveTemplate> rows_;
};

extern AchievementConfig g_AchievementConfig;

}  // namespace zav
