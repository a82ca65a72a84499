#include "partner/team/PlayerPartner.h"

#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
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

template <class Fits>
static int firstMarkSlot(const PlayerPartner& partner, Fits fits)
{
    const auto slot = std::ranges::find_if(partner.markSlots, fits);
    return slot == partner.markSlots.end() ? -1 : int(slot - partner.markSlots.begin());
}

int PlayerPartner::getPartnerFreeMarkPos() const
{
    return firstMarkSlot(*this, [](const Slot& slot) { return slot.open == 1 && slot.uid == 0; });
}

int PlayerPartner::FindPartnerMarkPosByGroup(uint32_t group) const
{
    return firstMarkSlot(*this, [group](const Slot& slot) {
        const Player_Mark* mark = g_PlayerMarksManager.getMarkByUId(slot.uid);
        const MarkTemplate* row = mark ? mark->config() : nullptr;
        return row && std::ranges::count(row->groups, group) > 0;
    });
}

std::string GetJobName(int classId) { return ConfigData::getJobNameById(uint8_t(classId)); }

}  // namespace zav
