#pragma once
// The hero's unique skills. Each has nine sub-skills, activated in their order for ninja soul; the ninth completes the skill
// and opens the next one.
#include <cstdint>
#include <map>
#include <set>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

struct SubUniSkill {
    uint8_t skill, number;  // both from 1
};
inline constexpr std::string_view kSubUniSkillActivated = "sub-skill activated";  // a SubUniSkill

struct UniSkillData {
    static constexpr uint8_t kSubSkills = 9;

    std::set<uint8_t> activated;

    bool isComplete() const { return activated.size() >= kSubSkills; }
    uint8_t GetToActivateSubUniSkillId() const { return uint8_t(activated.size() + 1); }  // 10 when it is complete
};

class PlayerUniSkill {
public:
    static constexpr uint16_t kAllSkills = 180, kActivate = 181;

    const std::map<uint8_t, UniSkillData>& skills() const { return skills_; }
    const UniSkillData* GetUniSkillData(uint8_t id) const;  // null: he lacks it
    uint8_t newestSkill() const { return skills_.empty() ? 0 : skills_.rbegin()->first; }

    void CmdSubUniSkillActivate(uint8_t skill, uint8_t subSkill);
    void OnPacket(NetPacket* packet);
    void ClearDatas() { skills_.clear(); }

private:
    void OnInitUniSkillDatas(PacketReader& in);
    void OnUniSkillActivatedRet(PacketReader& in);

    std::map<uint8_t, UniSkillData> skills_;
    uint8_t mostSkills_ = 5;
};

inline PlayerUniSkill g_PlayerUniSkill;

}  // namespace zav
