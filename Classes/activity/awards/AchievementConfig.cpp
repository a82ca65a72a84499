#include "activity/awards/AchievementConfig.h"

#include "core/text/Util.h"

namespace zav {

AchievementConfig g_AchievementConfig;

namespace {
AchieveTemplate::Requirement readRequirement(const XmlRow& row, int number)
{
    const auto field = [&](const std::string& name) { return row[formatText("requirement%d_%s", number, name).c_str()]; };
    AchieveTemplate::Requirement requirement{.type = field("type"), .description = field("description")};
    int place = 0;
    for (AchieveTemplate::Parameter& parameter : requirement.parameters) {
        const XmlValue written = field("parameter" + std::to_string(++place));
        const std::string numbers = written;
        parameter.value = written;
        for (const std::string& piece : strSplit(numbers, "-")) parameter.values.insert(uint32_t(XmlValue(piece)));
    }
    return requirement;
}
}  // namespace

AchieveTemplate AchieveTemplate::read(const XmlRow& row)
{
    return {
        .id = row["id"],
        .name = row["name"],
        .point = row["point"],
        .type = AchieveDifficultyType(uint8_t(row["type"])),
        .description = row["description"],
        .icon = row["icon"],
        .limit_num = row["limit_num"],
        .valid_days = row["valid_days"],
        .open_year = row["open_year"],
        .message_id = row["message_id"],
        .max_level_limit = row["max_level_limit"],
        .requirements = {readRequirement(row, 1), readRequirement(row, 2), readRequirement(row, 3), readRequirement(row, 4)},
        .reward_type = row["reward_type"],
        .reward_icon = row["reward_icon"],
        .reward_quality = row["reward_quality"],
        .reward_title = row["reward_title"],
        .reward_desc = row["reward_desc"],
        .reward_audiences = row["reward_audiences"],
        .reward_id = row["reward_id"],
        .reward_parameter = row["reward_parameter"]};
}

bool AchievementConfig::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) { rows_.read(root.child(1), Repeated::keepsFirst, &AchieveTemplate::id); });
}

}  // namespace zav
