#include "partner/training/GoldPillMgr.h"

#include "partner/training/GoldPillTemplateMgr.h"

namespace zav {

uint32_t GoldPillLvl::sum() const
{
    uint32_t sum = 0;
    for (size_t i = 0; i < count; ++i) sum += positions[i].value;
    return sum;
}

void GoldPillMgr::InitEachLvlGoldPillNum()
{
    for (uint8_t group = 0; group < kGroups; ++group)
        for (uint8_t level = 0; level < GoldPill::kLevels; ++level)
            groups[group].levels[level].setCount(size_t(g_GoldPillTplMgr.GetGoldPillPosNum(group, level)));
}

uint32_t GoldPillMgr::GetGoldPillSumValue(uint8_t group) const
{
    uint32_t sum = 0;
    for (uint8_t level = 0; level < GoldPill::kLevels; ++level) {
        const GoldPillLvl& taken = groups[group].levels[level];
        for (uint8_t position = 0; position < taken.count; ++position) {
            const GoldPillTemplate* pill = g_GoldPillTplMgr.GetGoldPillTpl({group, level, position});
            if (pill && taken.positions[position].activated) sum += pill->attributenum;
        }
    }
    return sum;
}

void GoldPillMgr::activate(PillPlace place, uint32_t value)
{
    if (place.group >= kGroups || place.level >= GoldPill::kLevels) return;
    auto& positions = groups[place.group].levels[place.level].positions;
    if (place.position < positions.size()) positions[place.position] = {.value = value, .activated = true};
}

}  // namespace zav
