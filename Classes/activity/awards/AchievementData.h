#pragma once
// The hero's achievements as the server reports them. The whole list comes on request and opens the window; afterwards single
// ones change. One without a row in the table is left out.
#include "activity/awards/AchievementConfig.h"
#include "core/data/Deadline.h"

#include <string_view>

namespace zav {

class NetPacket;

inline constexpr std::string_view kAchievementsChanged = "achievements changed";
inline constexpr std::string_view kAchievePointsGained = "achievement points gained";  // how many, an int

enum class AchieveStatus : uint8_t { inProgress = 1, waiting, rewarded };  // those with another are not listed

struct AchieveData {
    uint32_t id = 0;
    AchieveStatus status = {};
    uint32_t progress = 0, target = 0;
    Deadline remainTime = {};
    uint32_t remainCount = 0;
};

class AchievementData {
public:
    static constexpr uint16_t kList = 1250, kFetch = 1251;

    static void SendAchieveAskData();
    static void SendAchieveFetchReward(uint32_t id);
    void GetAchieveAskData(NetPacket* packet);
    void GetAchieveFetchReward(NetPacket* packet);
    void GetAchieveStatusChangeNotify(NetPacket* packet);

    const AchieveData* GetAchieveData(uint32_t id) const;
    // Their ids: first those whose reward waits, then those in progress, then the rewarded ones.
    std::vector<uint32_t> listed(AchieveDifficultyType difficulty) const;

    void ClearData() { records_.clear(); }

private:
    AchieveData* toChange(uint32_t id);

    std::map<uint32_t, AchieveData> records_;
};

extern AchievementData g_AchievementData;

}  // namespace zav
