#include "partner/skills/PlayerUniSkill.h"

#include "Components/questions/Alert.h"
#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"

namespace zav {

namespace {
constexpr int kTooLittleSoul = 2332, kNotActivated = 2333;
enum Refusal : uint16_t { levelTooLow = 1560, tooLittleSoul };
}  // namespace

const UniSkillData* PlayerUniSkill::GetUniSkillData(uint8_t id) const
{
    const auto at = skills_.find(id);
    return at == skills_.end() ? nullptr : &at->second;
}

void PlayerUniSkill::CmdSubUniSkillActivate(uint8_t skill, uint8_t subSkill)
{
    const UniSkillData* data = GetUniSkillData(skill);
    if (!data) return;
    if (data->activated.contains(subSkill)) return engine::log("该子绝招已经激活");
    request(kActivate).u8(skill).u8(subSkill).sendCalmly();
}

void PlayerUniSkill::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    packet->opcode() == kAllSkills ? OnInitUniSkillDatas(in) : OnUniSkillActivatedRet(in);
}

void PlayerUniSkill::OnInitUniSkillDatas(PacketReader& in)
{
    struct Skill {
        uint8_t id;
        std::vector<uint8_t> activated;
    };
    const uint8_t most = in.u8();
    const uint32_t battleSkill = in.u32();
    const auto all = in.list(in.u8(), [&] { return Skill{in.u8(), in.list(in.u8(), [&] { return in.u8(); })}; });

    mostSkills_ = most;
    PlayerDataProxy::getPlayer().uniqueID = battleSkill;  // no news, so nobody is told
    for (const Skill& skill : all) skills_[skill.id].activated.insert(skill.activated.begin(), skill.activated.end());
}

void PlayerUniSkill::OnUniSkillActivatedRet(PacketReader& in)
{
    const uint16_t result = in.result();
    if (result == levelTooLow) return Alert::show(text(kLevelIsTooLow));
    if (result == tooLittleSoul) return Alert::show(text(kTooLittleSoul));
    if (result != 0) return engine::showMessage(text(kNotActivated), text(kFailure));
    const SubUniSkill sub{.skill = in.u8(), .number = in.u8()};
    in.u32();  // of no use here

    UniSkillData& skill = skills_[sub.skill];
    skill.activated.insert(sub.number);
    if (skill.isComplete() && skills_.size() < mostSkills_) skills_.try_emplace(uint8_t(sub.skill + 1));
    engine::post(kSubUniSkillActivated, sub);
}

}  // namespace zav
