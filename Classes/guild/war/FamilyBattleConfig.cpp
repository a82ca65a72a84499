#include "guild/war/FamilyBattleConfig.h"

namespace zav {

FamilyBattleConfig g_FamilyBattleConfig;

namespace {

std::array<uint32_t, 3> readBags(const XmlRow& row, const std::string& outcome)
{
    const auto bag = [&](const char* office) -> uint32_t { return row[(outcome + office).c_str()]; };
    return {bag("_member_bag"), bag("_elder_bag"), bag("_leader_bag")};
}

void complain(const char* lookUp) { logMissing(formatText("FamilyBattleConfig::%s=========ERROR!", lookUp)); }

template <class Row>
const Row* orComplain(const Row* row, const char* lookUp)
{
    if (!row) complain(lookUp);
    return row;
}

}  // namespace

// --- rows

FamilyBattle_Forts FamilyBattle_Forts::read(const XmlRow& row)
{
    return {.id = row["id"],
            .name = row["name"],
            .level = row["level"],
            .describe = row["describe"],
            .resource_describe = row["resource_describe"],
            .icon1 = row["icon1"],
            .icon2 = row["icon2"],
            .require_family_level = row["require_family_level"],
            .origin_price = row["origin_price"],
            .add_price = row["add_price"],
            .add_price10 = row["add_price10"],
            .resource_time = row["resource_time"],
            .resource_bag = row["resource_bag"],
            .family_money = row["family_money"],
            .bags = {readBags(row, "defence_win"), readBags(row, "offence_win"), readBags(row, "defence_lose"),
                     readBags(row, "offence_lose")},
            .win_bag_num_parameter = row["win_bag_num_parameter"],
            .lose_bag_num = row["lose_bag_num"],
            .standard_num = row["standard_num"]};
}

FamilyBattle_Bets FamilyBattle_Bets::read(const XmlRow& row)
{
    return {
        .min_level = row["min_level"], .max_level = row["max_level"], .prices = {row["price1"], row["price2"], row["price3"]}};
}

FamilyBattle_Buff FamilyBattle_Buff::read(const XmlRow& row)
{
    FamilyBattle_Buff buff{.name = row["name"], .buff_id = row["buff_id"], .effects = {}};
    int number = 0;
    for (Effect& effect : buff.effects) {
        const std::string name = formatText("effect%d", ++number);
        effect = {row[(name + "attrid").c_str()], row[(name + "rate").c_str()]};
    }
    return buff;
}

FamilyBattle_Time FamilyBattle_Time::read(const XmlRow& row)
{
    return {row["id"], row["bidding_use_time"], row["prepare_use_time"], row["attack_use_time"], row["free_use_time"]};
}

FamilyBattle_QuestionMark FamilyBattle_QuestionMark::read(const XmlRow& row)
{
    return {row["des1_title"], row["des1_story"], row["des1"], row["des2"], row["des3"], row["des4"], row["des5"], row["des6"]};
}

// --- the table

bool FamilyBattleConfig::LoadConfig(const std::string& file)
{
    const std::optional<XmlFile> table = XmlFile::open(file);
    if (!table) return false;
    const XmlRow root = table->root(), others = root.child("others").child(1);
    forts_.read(root.child(1), Repeated::keepsFirst, &FamilyBattle_Forts::id);
    bets_.read(root.child(2));
    buffs_.read(root.child(3), Repeated::keepsFirst, &FamilyBattle_Buff::buff_id);
    times_.read(root.child(4), Repeated::keepsFirst, &FamilyBattle_Time::id);
    nameList.clear();
    for (XmlRow row : root.child(5)) nameList.push_back(row["name"]);
    questionMarks.read(root.child(6));
    lootMinByPerson = others["loot_min_by_person"];
    lootMaxByPerson = others["loot_max_by_person"];
    return true;
}

const FamilyBattle_Forts* FamilyBattleConfig::getFamilyBattleFortsConfig(uint8_t id) const
{
    return orComplain(forts_.find(id), "getFamilyBattleFortsConfig");
}

const FamilyBattle_Bets* FamilyBattleConfig::getFamilyBattleBetsConfig(uint8_t level) const
{
    for (const FamilyBattle_Bets& tier : bets_)
        if (tier.min_level <= level && level <= tier.max_level) return &tier;
    complain("getFamilyBattleBetsConfig");
    return nullptr;
}

const FamilyBattle_Buff* FamilyBattleConfig::getFamilyBattleBuffConfig(uint8_t buffId) const
{
    return orComplain(buffs_.find(buffId), "getFamilyBattleBuffConfig");
}

const FamilyBattle_QuestionMark* FamilyBattleConfig::getQuestionmarkDes(uint8_t number) const
{
    const bool exists = number >= 1 && number <= questionMarks.size();
    return orComplain(exists ? &questionMarks[number - 1u] : nullptr, "getQuestionmarkDes");
}

uint32_t FamilyBattleConfig::getFamilyBattleTimeConfig(uint8_t dayType, eStringHoldType phase) const
{
    const FamilyBattle_Time* times = times_.find(dayType);
    if (!times) return 0;
    switch (phase) {
        case eStringHoldType::free:
            return times->free_use_time;
        case eStringHoldType::bidding:
            return times->bidding_use_time;
        case eStringHoldType::prepare:
            return times->prepare_use_time;
        case eStringHoldType::fighting:
            return times->attack_use_time;
    }
    complain("getFamilyBattleTimeConfig");
    return 0;
}

std::string FamilyBattleConfig::help(std::string FamilyBattle_QuestionMark::*text) const
{
    const FamilyBattle_QuestionMark* entry = getQuestionmarkDes(1);
    return entry ? entry->*text : "";
}

const FamilyBattle_Forts* fortOf(uint32_t holdId) { return g_FamilyBattleConfig.getFamilyBattleFortsConfig(uint8_t(holdId)); }

}  // namespace zav
