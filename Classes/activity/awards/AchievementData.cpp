#include "activity/awards/AchievementData.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "activity/awards/AchievementLayer.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"

#include <utility>

namespace zav {

using namespace engine;

AchievementData g_AchievementData;

namespace {
constexpr ResultToast kToasts[] = {{AchievementData::kFetch, kAnyRefusal, kErrorCode, kErrorIcon}};
}

void AchievementData::SendAchieveAskData() { request(kList).look(); }
void AchievementData::SendAchieveFetchReward(uint32_t id) { request(kFetch).u32(id).sendOnce(); }

void AchievementData::GetAchieveAskData(NetPacket* packet)
{
    PacketReader in(*packet);
    const std::vector<AchieveData> all = in.list(in.u32(), [&] {
        return AchieveData{.id = in.u32(),
                           .status = AchieveStatus(in.u8()),
                           .progress = in.u32(),
                           .target = in.u32(),
                           .remainTime = Deadline::in(in.u32()),
                           .remainCount = in.u32()};
    });
    records_.clear();
    for (const AchieveData& record : all) {
        if (g_AchievementConfig.GetAchieveTpl(record.id))
            records_.try_emplace(record.id, record);
        else
            log("g_AchievementConfig.GetAchieveTpl(achievedata.id)=====NULL!!!");
    }
    post(kAchievementsChanged);
    if (isWished(kList)) AchievementLayer::openOnce();
}

void AchievementData::GetAchieveFetchReward(NetPacket* packet)
{
    PacketReader in(*packet);
    const uint16_t result = in.result();
    const uint32_t id = in.u32();
    const auto status = AchieveStatus(in.u8());
    const uint32_t points = in.u32(), seconds = in.u32(), remainCount = in.u32();
    if (toastResult(kToasts, kFetch, result)) return;

    AchieveData* record = toChange(id);
    if (!record) return;
    record->status = status;
    record->remainTime = Deadline::in(seconds);
    record->remainCount = remainCount;
    const auto gained = int(points - std::exchange(PlayerDataProxy::getPlayer().achievePoint, points));
    post(kAchievementsChanged);
    if (gained != 0) post(kAchievePointsGained, gained);
}

void AchievementData::GetAchieveStatusChangeNotify(NetPacket* packet)
{
    PacketReader in(*packet);
    AchieveData told{.id = in.u32(),
                     .status = AchieveStatus(in.u8()),
                     .progress = in.u32(),
                     .remainTime = Deadline::in(in.u32()),
                     .remainCount = in.u32()};
    if (!g_AchievementConfig.GetAchieveTpl(told.id))
        return log("AchievementData::GetAchieveStatusChangeNotify ==== error by id = %d", int(told.id));
    AchieveData* record = toChange(told.id);
    if (!record) return;
    told.target = record->target;
    *record = told;
    post(kAchievementsChanged);
}

AchieveData* AchievementData::toChange(uint32_t id)
{
    if (records_.contains(id)) return &records_[id];
    log("AchievementData::GetAchieveFetchReward======find out!");
    return nullptr;
}

const AchieveData* AchievementData::GetAchieveData(uint32_t id) const
{
    if (records_.contains(id)) return &records_.at(id);
    log("AchievementData::GetAchieveData======find out!");
    return nullptr;
}

std::vector<uint32_t> AchievementData::listed(AchieveDifficultyType difficulty) const
{
    std::vector<uint32_t> ids;
    for (const AchieveStatus status : {AchieveStatus::waiting, AchieveStatus::inProgress, AchieveStatus::rewarded}) {
        for (const auto& [id, record] : records_) {
            const AchieveTemplate* row = record.status == status ? g_AchievementConfig.GetAchieveTpl(id) : nullptr;
            if (row && row->type == difficulty) ids.push_back(id);
        }
    }
    return ids;
}

}  // namespace zav
