#pragma once
// Guild members escort each other's tasks. Who has drawn one may ask for help before he starts; another answers, and earns a
// share. This keeps the guild's open requests and the escort that the hero helps. The list of requests opens their window.
// Refusals are silent.
#include "core/data/Deadline.h"
#include "sidegame/escort/NinjiaTaskTplMgr.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kConvoyHelpRequested = "convoy help requested";  // by the hero: the task level, an int
inline constexpr std::string_view kHelpRequestsChanged = "help requests changed";
inline constexpr std::string_view kHelpedConvoyChanged = "helped convoy changed";

struct convoyHelpRequest {
    uint64_t playerId = 0;
    uint8_t level = 0;  // his own
    std::string name = {};
    uint8_t taskLevel = 0;
    uint64_t extraId = 0;  // a later request has a higher one
};

struct HelpedConvoy {
    uint64_t ownerId = 0;  // 0: he helps nobody
    std::string ownerName = {};
    uint8_t taskLevel = 0;
    bool helping = false;  // for a share:
    ConvoyRewards rewards = {};
    uint8_t robbedMax = 0, robbedCount = 0;
    uint8_t helpLeft = 3;  // today
    Deadline remainTime = {};
    std::vector<std::string> robberNames = {};
    static HelpedConvoy read(PacketReader& in);

    bool isUnderWay() const { return ownerId != 0 && !remainTime.isOver(); }
};

class helpConvoy {
public:
    enum Code : uint16_t { kRequests = 1100, kRequest, kResponse, kAdded, kRemoved, kHelped, kRobberCame = 1107, kTimeChanged };
    static void CmdHelpConvoyAskReqList();
    static void CmdHelpConvoyRequest(uint8_t taskLevel);
    static void CmdHelpConvoyResponse(uint64_t ownerId);
    static void CmdHelpConvoyAskData();
    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

    std::vector<convoyHelpRequest> requests() const;  // the earliest first
    const HelpedConvoy& helped() const { return helped_; }

private:
    void OnRequests(PacketReader& in);
    void OnRequest(PacketReader& in);
    void OnResponse(PacketReader& in);
    void OnAdded(PacketReader& in);
    void OnHelped(PacketReader& in);
    void OnRobberCame(PacketReader& in);
    void OnTimeChanged(PacketReader& in);
    void removeRequest(uint64_t playerId);

    std::map<uint64_t, convoyHelpRequest> requests_;  // by who asks
    HelpedConvoy helped_;
};

extern helpConvoy g_helpConvoy;

}  // namespace zav
