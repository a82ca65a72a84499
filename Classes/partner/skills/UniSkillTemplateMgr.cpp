#include "partner/skills/UniSkillTemplateMgr.h"

namespace zav {

SubUniSkillTemplate SubUniSkillTemplate::read(const XmlRow& row)
{
    return {.id = row["subuniqueskillid"],
            .minlevel = row["minlevel"],
            .ninjasoulconsume = row["ninjasoulconsume"],
            .tips = row["subuniqueskilltips"]};
}

UniSkillTemplate UniSkillTemplate::read(const XmlRow& row)
{
    UniSkillTemplate skill{.id = row["uniqueskillid"],
                           .name = row["uniqueskillname"],
                           .icon = row["uniqueskillicon"],
                           .subSkillModel = row["subuniqueskillicon"],
                           .nextModel = row["toactiveicon"],
                           .battleSkills = {{{row["wuren_f_skillid"], row["wuren_m_skillid"]},
                                             {row["anren_f_skillid"], row["anren_m_skillid"]},
                                             {row["jianren_f_skillid"], row["jianren_m_skillid"]}}}};
    skill.subSkills.read(row.child(1), Repeated::keepsFirst, &SubUniSkillTemplate::id);
    return skill;
}

uint32_t UniSkillTemplate::battleSkill(uint32_t job, uint32_t gender) const
{
    if (job < 1 || job > battleSkills.size()) return 0;
    return gender != 0 ? battleSkills[job - 1].male : battleSkills[job - 1].female;
}

bool UniSkillTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(
        file, [this](XmlRow root) { skills_.read(root.child(1), Repeated::keepsFirst, &UniSkillTemplate::id); }, "");
}

}  // namespace zav
