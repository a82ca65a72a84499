#include "fight/battle/lookups.h"

#include "core/config/ConfigData.h"
#include "core/text/Language.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kMyself = 12234;

// Of the left side, in parts of the screen: columns of three from the middle outward, each from the top.
constexpr float kSlotsAcross[kSlotsASide] = {0.3792f, 0.3406f, 0.3021f, 0.2646f, 0.2260f, 0.1875f, 0.1500f, 0.1115f, 0.0729f};
constexpr float kLinesUp[] = {0.3438f, 0.2031f, 0.0625f};
constexpr int kLinesDepth[] = {1, 2, 5};

const FightSide* sideLedBy(const FightMsgVO& report, const Friends& fighter)
{
    for (const FightSide* side : {&report.header.attacker, &report.header.defender})
        if (fighter.leads(*side)) return side;
    return nullptr;
}

// A column that the tables of partners and of monsters both have; 0 without a row.
template <class Column>
uint32_t templateValue(const FightMsgVO& report, const Friends& fighter, Column column)
{
    const auto valueOf = [&](const auto* row) { return row ? column(*row) : 0; };
    return report.isNpc(fighter) ? valueOf(ConfigData::getNpcPartnerByID(fighter.templateId))
                                 : valueOf(ConfigData::GetPartnerTpl(fighter.templateId));
}

}  // namespace

Point slotPoint(int slot)
{
    const Size screen = director().size();
    const float across = kSlotsAcross[(slot - 1) % kSlotsASide];
    return {screen.width * (isOnTheRight(slot) ? 1 - across : across), screen.height * kLinesUp[(slot - 1) % 3]};
}

int slotDepth(int slot) { return slot * kLinesDepth[(slot - 1) % 3]; }

const ConfigNpcModelVO* getConfigNpcModelVO(const FightMsgVO& report, const Friends& fighter)
{
    return ConfigData::getNpcModeConfigByID(templateValue(report, fighter, [](const auto& row) { return row.modelid; }));
}

const ConfigSkillDisplayVO* getSkillDisplayBySkillId(uint32_t skillId)
{
    const ConfigSkillVO* skill = skillId ? FightTables::getSkillVO(skillId) : nullptr;
    const ConfigSkillDisplayVO* display = skill ? FightTables::getSkillDisplayVO(skill->modelid) : nullptr;
    if (skill && !display) log("找不到skillId对应的skillDisplay");
    return display;
}

bool isNamed(const FightMsgVO& report, const Friends& fighter)
{
    return sideLedBy(report, fighter) || report.getAidFriendInfo(fighter);
}

std::string nameOf(const FightMsgVO& report, const Friends& fighter)
{
    if (fighter.kind == kOwnRole) return text(kMyself);
    const FightSide* side = sideLedBy(report, fighter);
    const FightAidFriend* aid = report.getAidFriendInfo(fighter);
    const std::string given = side ? side->name : aid ? aid->name : "";
    return given.empty() ? ConfigData::getPartnerNameByID(fighter.templateId, report.isNpc(fighter)) : given;
}

std::string getJuezhaoName(const FightMsgVO& report, const Friends& fighter)
{
    const FightSide* led = report.isNpc(fighter) ? nullptr : sideLedBy(report, fighter);
    const ConfigSkillVO* skill = FightTables::getSkillVO(
        led ? led->uniqueSkillId : templateValue(report, fighter, [](const auto& row) { return row.activeskill; }));
    return skill ? skill->name : "";
}

bool yieldsNinjaSoul(const FightMsgVO& report)
{
    return std::ranges::count(report.rewards, uint8_t(RewardType::ninjaSoul), &RewardVO::type) > 0;
}

}  // namespace zav
