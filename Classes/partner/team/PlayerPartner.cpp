#include "partner/team/PlayerPartner.h"

#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

bool PlayerPartner::isMainRole() const { return id == g_PartnerSystem.mainRoleId(); }

const ConfigPartnerVO* PlayerPartner::config() const
{
    return ConfigData::partnerTemplates().find(id, "找不到伙伴配置信息  -- Id: %d");
}

std::string PlayerPartner::name() const { return isMainRole() ? hero().name : ConfigData::getPartnerNameByID(id, 0); }

uint32_t PlayerPartner::skillId() const
{
    const uint32_t learnt = hero().uniqueID;
    if (isMainRole() && learnt != 0 && ConfigData::getSkillConfigByID(learnt)) return learnt;
    const ConfigPartnerVO* row = config();
    return row ? row->activeskill : 0;
}

int PlayerPartner::getPartnerFreeMarkPos() const
{
    const auto free = std::ranges::find_if(markSlots, [](const Slot& slot) { return slot.open == 1 && slot.uid == 0; });
    return free == markSlots.end() ? -1 : int(free - markSlots.begin());
}

std::string GetJobName(int classId) { return ConfigData::getJobNameById(uint8_t(classId)); }

}  // namespace zav
