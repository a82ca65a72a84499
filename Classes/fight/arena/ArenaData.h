#pragma once
// The arena is a ladder of duels: the hero challenges a rank, the server fights, and the battle comes back as a report. This
// sends its requests, keeps what the replies say and opens its windows. It also replays any battle that the server has kept,
// whoever fought it: CmdCheckBattleReport() opens no window and needs none.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/Deadline.h"
#include "core/data/Throttle.h"

namespace zav {

class NetPacket;
class PacketReader;

// The hero's standing has come (150), and the arena window is open.
inline constexpr std::string_view kArenaEntered = "arena entered";
// The server has answered a claim of the rank reward (151); the value is its result, an int.
inline constexpr std::string_view kArenaRewardAnswered = "arena reward answered";

struct ARENA_ROLE_INFO {  // a target has no trend, a row of the ranking neither guild nor template
    uint64_t roleId = 0;
    std::string name = {}, familyName = {};
    uint32_t templateId = 0;
    uint8_t level = 0;
    uint32_t rank = 0, power = 0;
    uint8_t trend = 0;  // 0 rising, 1 falling, 2 unchanged
};

struct ARENA_BATTLE_INFO {
    uint64_t reportId = 0;
    std::string attackerName = {}, defenderName = {};
    bool isWon = false;  // by the hero
};

struct ARENA_BASE_INFO {
    uint32_t rank = 0;
    uint32_t rewardRank = 0;  // for which the waiting reward is paid
    uint8_t winCount = 0, loseCount = 0;
    uint8_t boughtCount = 0;  // challenges, today
    Deadline cdSeconds = {};  // until the next challenge
    uint8_t leftChallenges = 0;
    bool rewardTaken = false;     // the open window hands out the next one
    Deadline rewardSeconds = {};  // until then
    std::vector<ARENA_ROLE_INFO> targets = {};
    std::vector<ARENA_BATTLE_INFO> records = {};
};

class ArenaData {
public:
    enum Code : uint16_t {
        kBaseInfo = 150,
        kReward,
        kHeroRank,
        kChallenge,
        kAddChallenge,
        kRankChange,
        kClearCD,
        kChallengeChange,
        kBattleReport,
    };

    ARENA_BASE_INFO baseInfo;
    std::vector<ARENA_ROLE_INFO> heroRanking;

    static void enter();  // the reply opens the window
    static void CmdBaseOfArenaInfo();
    void askAtRewardEnd();  // for the same: the next reward is due, and with it new challenges
    static void CmdRewardOfArena();
    static void CmdHeroRank();
    void CmdChallenge(uint32_t rank);  // dropped within three seconds of the last one
    static void CmdAddChallengeCount();
    static void CmdArenaRankChange();
    static void CmdClearCD();
    static void CmdChallengeChange();
    static void CmdCheckBattleReport(uint64_t reportId);

    void OnPacket(NetPacket* packet);
    void onRankingClosed();  // by the player: asks for what was held back under it
    void clearData() { *this = {}; }

private:
    void OnBaseOfArenaInfo(PacketReader& in);
    void OnRewardOfArenaInfo(PacketReader& in);
    void OnHeroRank(PacketReader& in);
    void OnArenaRankChange(PacketReader& in);
    void OnChallengeChange(PacketReader& in);

    Throttle challenging_;
    AskingAtEnd atRewardEnd_;
    bool refreshPending_ = false;
};

extern ArenaData g_ArenaData;

}  // namespace zav
