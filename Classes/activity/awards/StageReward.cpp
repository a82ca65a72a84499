#include "activity/awards/StageReward.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "activity/awards/StageRewardTemplateMgr.h"
#include "engine/base/Notifications.h"
#include "mainui/screen/MainUiLayer.h"
#include "map/scene/MapScene.h"

#include <algorithm>

namespace zav {

using namespace engine;

StageReward g_StageReward;

namespace {
constexpr ResultToast kToasts[] = {
    {782, 1625, 2443}, {782, 1626, 2091}, {782, 1627, 2444},
    {782, 1900, 2445}, {782, 1901, 2446}, {782, kAnyRefusal, kWhyNotTaken},
};
}

StageReward::StageReward()
{
    observe(this, kMapChanged, [this] { showIcon(); });  // the list comes before the main screen does
}

void StageReward::CmdReceiveReward(uint32_t id) { request(kReceive).u32(id).sendOnce(); }

void StageReward::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    if (packet->opcode() == kList) OnStageRewardData(in);
    if (packet->opcode() == kEarned) OnNewStageRewardNotify(in);
    if (packet->opcode() == kReceive) OnReceiveRewardRet(in);
    post(kStageRewardsChanged);
    showIcon();
}

void StageReward::OnStageRewardData(PacketReader& in)
{
    const auto all = in.list(in.u32(), [&] { return std::pair{in.u32(), AwardState(uint8_t(in.u32()))}; });
    earned_.clear();
    for (const auto& [id, state] : all) earned_.try_emplace(id, state);
}

void StageReward::OnNewStageRewardNotify(PacketReader& in) { earned_.try_emplace(in.u32(), AwardState::waiting); }

void StageReward::OnReceiveRewardRet(PacketReader& in)
{
    const uint16_t result = in.result();
    const uint32_t id = in.u32();
    if (toastResult(kToasts, kReceive, result) || !earned_.contains(id)) return;
    earned_[id] = AwardState::received;
    post(kStageRewardReceived, id);
}

AwardState StageReward::stateOf(uint32_t id) const { return earned_.contains(id) ? earned_.at(id) : AwardState::notEarned; }

bool StageReward::getStageRewardState() const
{
    return std::ranges::any_of(g_StageRewardTplMgr.rows,
                               [this](const auto& row) { return stateOf(row.first) != AwardState::received; });
}

void StageReward::showIcon() const
{
    if (auto* screen = MainUiLayer::live())
        screen->reloadFuctionMenuStateVertical(MainButton::levelUpAwards, getStageRewardState());
}

}  // namespace zav
