#pragma once
// One partner at the recruiter's: who he is, what he asks for, and the button that recruits him or calls him back.
#include "Components/windows/Form.h"

namespace zav {

struct ConfigPartnerBattleVO;
struct ConfigPartnerVO;
struct PlayerPartner;

class InvitePartnerCtrl : public Form {
public:
    static constexpr engine::Size kSize{136, 240};
    InvitePartnerCtrl(const ConfigPartnerVO& row, std::function<void(uint32_t skillId)> explainSkill);

private:
    void addHead();
    void addValues(const ConfigPartnerBattleVO& base);
    void addConditions();
    void addCondition(float y, const std::string& words, std::function<bool()> isMet);
    void addRecruitButton();
    void addReturnButton();
    const PlayerPartner* owned() const;
    bool hasLeft() const;
    bool hasPrestige() const;
    bool hasDoneTask() const;

    const ConfigPartnerVO& row_;
};

// A copy of the button swells over it and fades, again and again, until what comes back is hidden or removed.
engine::Node* flashOver(UIButton3& button, const std::string& caption);

}  // namespace zav
