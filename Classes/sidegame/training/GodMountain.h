#pragma once
// The training ground: a ladder of five guardians. Gold buys an oil that helps in the next fight. This keeps how the player
// stands, and posts after every reply that changes it.
#include <cstdint>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kTrainingGroundChanged = "training ground changed";

class GodMountain {
public:
    enum Code : uint16_t { kData = 750, kOil, kFight };
    static constexpr int kStages = 5;

    uint8_t levelBand = 1, stage = 1;
    bool isOiled = false, isCleared = false;

    static void CmdAskData();
    static void CmdPutOil();
    static void CmdFightMonster(uint8_t stage);

    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

private:
    void OnFightMonsterRet(PacketReader& in);
};

extern GodMountain g_GodMountain;

}  // namespace zav
