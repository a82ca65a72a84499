#pragma once
// The guild seals a demon: nine seats, taken by members or filled with hired helpers. When the last is taken the seal is
// complete and a new round begins. This keeps who is seated and drives the window. Every join first asks for the state, and
// goes out with its reply; joins and arrivals count only while the window is open.
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace zav {

class GolemLayer;
class NetPacket;
class PacketReader;
class Request;

struct SEAL_MONSTER_ROLE_INFO {
    uint64_t roleId = 0;  // 0: a hired helper
    std::string roleName = {};
    uint32_t templateId = 0;
    uint8_t rewardFlag = 0;  // 1: he earns the reward; 0: he only helps
    static SEAL_MONSTER_ROLE_INFO read(PacketReader& in);
    static SEAL_MONSTER_ROLE_INFO ofHero(uint8_t rewardFlag);
};

enum class SealMode : uint8_t { self, helper };

class GolemData {
public:
    static constexpr int kSeats = 9;
    enum Code : uint16_t { kState = 625, kJoin, kSeatsChanged };

    static void sendOutMonsterInfo();  // its reply opens the window
    static void askForNextRound();     // this one's does not
    void sendSealMonster(SealMode mode);
    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

    const SEAL_MONSTER_ROLE_INFO* ownEntry() const;  // null while the hero is not seated

    std::vector<SEAL_MONSTER_ROLE_INFO> roles;  // by seat
    uint8_t selfFlag = 0;                       // 0: the hero would only help

private:
    Request stateRequest();
    void getOutMonsterInfo(PacketReader& in);
    void getSealMonster(PacketReader& in, GolemLayer& window);
    void getSVRSealMonster(PacketReader& in, GolemLayer& window);
    void seatArrivals(const std::vector<SEAL_MONSTER_ROLE_INFO>& arrivals, GolemLayer& window);
    void closeSeal(GolemLayer& window);

    std::optional<SealMode> pendingMode_;  // of the join that waits for the state
    SealMode sentMode_ = SealMode::self;
};

extern GolemData g_GolemData;

}  // namespace zav
