#include "fight/rebirth/RebirthDataProxy.h"

#include "core/config/RebornTables.h"

#include <algorithm>

namespace zav {

uint32_t getRebirthBuff(RFightBuffType bonus)
{
    const RebornLimits& limits = RebornTables::rebornLimits;
    return std::array{limits.atkmax, limits.defmax, limits.hpmax}[bonus];
}

bool ProtocolRebirthGroupInfo::isCapped(RFightBuffType bonus) const { return bonuses[bonus].value >= getRebirthBuff(bonus); }

bool ProtocolRebirthGroupInfo::areAllCapped() const
{
    return std::ranges::all_of(kBonusKinds, [this](RFightBuffType bonus) { return isCapped(bonus); });
}

std::optional<uint32_t> ProtocolRebirthGroupInfo::priceOf(RFightBuffType bonus) const
{
    if (isCapped(bonus)) return {};
    std::optional<uint32_t> price;
    uint32_t reached = 0;
    for (const RebornBuffBuyInfo& step : RebornTables::getRebornBuffBytype(bonus + 1)) {
        if (step.ccostnum == 0 || step.times <= reached || step.times > bonuses[bonus].purchases + 1u) continue;
        reached = step.times;
        price = step.ccostnum;
    }
    return price;
}

RebirthDataProxy* RebirthDataProxy::getInstance()
{
    static RebirthDataProxy instance;
    return &instance;
}

void RebirthDataProxy::setChapters(List chapters)
{
    chapters_ = std::move(chapters);
    std::ranges::stable_sort(chapters_, {}, &ProtocolRebirthInfo::id);
}

void RebirthDataProxy::setGroups(List groups)
{
    groups_ = std::move(groups);
    std::ranges::stable_sort(groups_, {}, &ProtocolRebirthInfo::id);
}

}  // namespace zav
