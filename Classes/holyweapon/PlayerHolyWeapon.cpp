#include "holyweapon/PlayerHolyWeapon.h"

namespace zav {

uint32_t PlayerHolyWeapon::CalcTotalElement() const
{
    uint32_t power = 0;
    for (const uint32_t id : gemIds)
        if (const hwGemTemplate* gem = g_HolyTemplateMgr.GetGemTpl(id)) power += gem->elementpower;
    return power;
}

uint32_t PlayerHolyWeapon::CalcInlayGemPower(uint8_t elementType) const
{
    uint32_t power = 0;
    for (const uint32_t id : gemIds)
        if (const hwGemTemplate* gem = g_HolyTemplateMgr.GetGemTpl(id); gem && gem->gemtype == elementType)
            power += gem->elementpower;
    return power;
}

size_t PlayerHolyWeapon::inlayStage() const
{
    size_t stage = 0;
    while (stage < shownAttributes() && isOn(randAttrs[stage])) ++stage;
    return stage;
}

uint32_t PlayerHolyWeapon::stageBonus(size_t stage) const
{
    const HolyWeaponTemplate* row = config();
    if (!row || stage < 1 || stage > kMostAttributes) return 0;
    for (const BesetReward& reward : g_HolyTemplateMgr.besetReward)
        if (reward.hwquality == row->quality && reward.hwtype == row->hwtype) return reward.stages[stage - 1].num;
    return 0;
}

}  // namespace zav
