#include "partner/training/PlayerInherit.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/text/Language.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/GoldPillTemplateMgr.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace zav {

namespace {

constexpr int kSucceeded = 2262;
constexpr int kLevelsLost = 10, kStagesLost = 5;

uint32_t CalcCanInheritGoldPillValue(uint8_t group, const PlayerPartner& source, const PlayerPartner& target, bool full)
{
    uint32_t gain = 0;
    for (uint8_t level = 0; level < GoldPill::kLevels; ++level) {
        const GoldPillLvl& own = target.goldPills.groups[group].levels[level];
        const int passed = source.goldPills.groups[group].levels[level].GetActivatedPosNum() / (full ? 1 : 2);
        if (own.GetActivatedPosNum() >= passed) continue;
        for (uint8_t position = 0; position < passed; ++position) {
            const GoldPillTemplate* pill = g_GoldPillTplMgr.GetGoldPillTpl({group, level, position});
            if (pill && !own.positions[position].activated) gain += pill->attributenum;
        }
    }
    return gain;
}

}  // namespace

InheritOutcome::InheritOutcome(const PlayerPartner& source, const PlayerPartner& target, InheritKind kind)
{
    const bool full = kind != InheritKind::plain;
    level = std::max<int>(target.level, full ? source.level - kLevelsLost : source.level / 2);
    tailPowerStage = std::max<int>(target.tailPowerStage, source.tailPowerStage - kStagesLost);
    for (uint8_t i = 0; i < trainingGain.size(); ++i) {
        const uint32_t passed = source.educateValues[i] / (full ? 1 : 2);
        trainingGain[i] = passed - std::min(passed, target.educateValues[i]);
        pillGain[i] = CalcCanInheritGoldPillValue(i, source, target, full);
        totalGain += trainingGain[i] + pillGain[i];
    }
}

bool PlayerInherit::DoseBeInherited(uint32_t target) const
{
    return std::ranges::any_of(done_, [=](const auto& pair) { return pair.second == target; });
}

void PlayerInherit::CmdPartnerInherit(uint32_t source, uint32_t target, InheritKind kind)
{
    if (g_PartnerSystem.getPartner(source) && g_PartnerSystem.getPartner(target))
        request(kInherit).u32(source).u32(target).u8(uint8_t(kind)).sendOnce();
}

void PlayerInherit::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    packet->opcode() == kInherit ? OnPartnerInheritRet(in) : OnInheritList(in);
}

// The target's level and stage come as property changes.
void PlayerInherit::OnPartnerInheritRet(PacketReader& in)
{
    if (const uint16_t result = in.result()) return Alert::show(Util::errorCodeShow(result), 3, kWarningIcon);
    const uint32_t sourceId = in.u32(), targetId = in.u32();
    in.u8();  // the kind
    const EducateValue trained{in.u32(), in.u32(), in.u32()};
    const auto pills = in.list(in.u8(), [&] { return PillPlace{in.u8(), in.u8(), in.u8()}; });

    PlayerPartner* target = g_PartnerSystem.getPartner(targetId);
    if (!target) return;
    for (const PillPlace place : pills)
        if (const GoldPillTemplate* pill = g_GoldPillTplMgr.GetGoldPillTpl(place))
            target->goldPills.activate(place, pill->attributenum);
    const bool hasGained = std::exchange(target->educateValues, trained) != trained;
    // A training that waits to be saved would take some of it away again.
    if (hasGained && !std::ranges::equal(target->tmpEducateValues, trained, std::greater_equal()))
        g_PartnerSystem.CmdEducateCancel(targetId);
    done_.emplace(sourceId, targetId);
    Alert::show(text(kSucceeded), 3, kNewsIcon);
    engine::post(kPartnerChanged, targetId);
    engine::post(kInherited, sourceId);
}

void PlayerInherit::OnInheritList(PacketReader& in)
{
    const auto pairs = in.list(in.u16(), [&] { return std::pair{in.u32(), in.u32()}; });
    done_ = {pairs.begin(), pairs.end()};
}

}  // namespace zav
