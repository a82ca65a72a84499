#pragma once
// Which level-up awards the hero has earned, and which of them he has received. The list comes with the login.
#include "engine/base/Object.h"

#include <cstdint>
#include <map>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kStageRewardsChanged = "level-up awards changed";
inline constexpr std::string_view kStageRewardReceived = "level-up award received";  // its id, a uint32_t

enum class AwardState : uint8_t { waiting, received, notEarned };  // the server names the first two

class StageReward : public engine::Owner {
public:
    static constexpr uint16_t kList = 780, kEarned = 781, kReceive = 782;

    StageReward();

    static void CmdReceiveReward(uint32_t id);
    void OnPacket(NetPacket* packet);

    AwardState stateOf(uint32_t id) const;
    bool getStageRewardState() const;  // some are still to be received, earned or not

    void ClearDatas() { earned_.clear(); }

private:
    void OnStageRewardData(PacketReader& in);
    void OnNewStageRewardNotify(PacketReader& in);
    void OnReceiveRewardRet(PacketReader& in);
    void showIcon() const;

    std::map<uint32_t, AwardState> earned_;
};

extern StageReward g_StageReward;

}  // namespace zav
