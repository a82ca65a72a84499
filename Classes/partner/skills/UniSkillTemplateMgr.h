#pragma once
// "Config/uniqueskill.dat": the hero's unique skills, each with its nine sub-skills.
#include "core/config/Table.h"

#include <array>

namespace zav {

struct SubUniSkillTemplate {
    uint8_t id;
    uint8_t minlevel;  // of the hero
    int32_t ninjasoulconsume;
    std::string tips;
    static SubUniSkillTemplate read(const XmlRow& row);
};

struct UniSkillTemplate {
    struct ByGender {
        uint32_t female, male;
    };
    uint8_t id;
    std::string name;
    std::string icon;                      // the frames ICONColor and ICONBright
    std::string subSkillModel, nextModel;  // sheets: a sub-skill, and the glow on the one to activate next
    std::array<ByGender, 3> battleSkills;  // of the jobs 1 to 3
    Table<SubUniSkillTemplate> subSkills = {};

    const SubUniSkillTemplate* GetSubUniSkillTpl(uint8_t subSkill) const { return subSkills.find(subSkill); }
    uint32_t battleSkill(uint32_t job, uint32_t gender) const;  // what the complete skill gives; 0: nothing for this job
    static UniSkillTemplate read(const XmlRow& row);
};

class UniSkillTemplateMgr {
public:
    bool LoadConfig(const std::string& file);
    const UniSkillTemplate* GetUniSkillTpl(uint8_t id) const { return skills_.find(id); }

private:
    Table<UniSkillTemplate> skills_;
};

inline UniSkillTemplateMgr g_UniSkillTemplateMgr;

}  // namespace zav
