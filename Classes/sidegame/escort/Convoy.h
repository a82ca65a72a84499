#pragma once
// Escorts. A few times a day the hero draws a task of level D to S and escorts it for a while; meanwhile the other players in
// the hall may rob him, and he them. This keeps his own task, one page of the hall, his enemies and his log, and says what has
// changed. All times run by themselves, also while no window is open. Escorts come and go at any moment: keep a player's id,
// never a pointer to his escort.
#include "core/data/Deadline.h"
#include "sidegame/escort/ConvoyLog.h"

#include <string_view>

namespace zav {

class NetPacket;

inline constexpr std::string_view kOwnConvoyChanged = "own convoy changed";
inline constexpr std::string_view kConvoyHallChanged = "convoy hall changed";  // its escorts, or how the hero may rob
inline constexpr std::string_view kConvoyLogChanged = "convoy log changed";
inline constexpr std::string_view kConvoyEnemiesChanged = "convoy enemies changed";
inline constexpr std::string_view kConvoyAttacked = "convoy attacked";  // by the hero: the battle begins

struct PlayerConvoy {
    uint64_t playerId = 0;
    bool isEnemy = false;
    uint32_t roleTemplateId = 0;
    uint8_t level = 0, taskLevel = 0;
    Deadline remainTime = {};
    std::string name = {};
    uint64_t guildId = 0;
    std::string guildName = {};
    uint32_t power = 0;
    uint8_t robbedCount = 0;
    uint64_t helperId = 0;  // of the guild member who escorts with him; 0: nobody
    static PlayerConvoy read(PacketReader& in);

    bool isRobbedOut() const { return robbedCount == g_NinjiaTaskTplMgr.rules().beRobbedNum; }
    ConvoyRewards loot() const;  // what robbing it would bring the hero
};

struct ConvoyEnemy {
    uint64_t playerId;
    std::string name;
    uint8_t level;
    uint64_t guildId;
    std::string guildName;
    static ConvoyEnemy read(PacketReader& in);
};

enum class ConvoyState : uint8_t { none, escorting, helpRequested };

class Convoy {
public:
    enum Code : uint16_t {
        kList = 700,
        kRefresh,
        kStart,
        kRob,
        kClearRobCD,
        kSpeedup,
        kFinish,
        kEnemies,
        kLog,
        kOwnState,
        kBestTask,
        kArrived,
        kDelEnemy,
        kRobCDOver,
        kRewardsCut,
        kFightReport,
        kTimeChanged,
        kLeaveHall,
    };
    static void CmdAskConvoyList(uint32_t page);  // from 1
    static void CmdRefreshTask();
    static void CmdStartConvoy();
    static void CmdRobConvoy(uint64_t target, bool callShadow, bool payGold);
    static void CmdClearRobCD();
    static void CmdSpeedupTask();
    static void CmdImmediateFinish();
    static void CmdAskEnemyList();
    static void CmdAskLog();
    static void CmdRefreshToBestTask();
    static void CmdDelEnemy(uint64_t id);
    static void CmdViewFightReport(uint64_t reportId);
    static void CmdLeaveConvoyHall();
    void OnPacket(NetPacket* packet);
    void ClearDatas() { *this = {}; }

    // --- the hall
    const PlayerConvoy* FindPlayerConvoy(uint64_t id) const;
    std::vector<const PlayerConvoy*> SortConvoyPlayers() const;  // enemies first, then the better task, then the nearer end
    void dropArrived();
    bool canRob(const PlayerConvoy& target) const { return robLeft > 0 && robCDTime.isOver() && !target.isRobbedOut(); }

    std::vector<PlayerConvoy> hallConvoys;
    uint32_t curPage = 0, pageCount = 0;
    uint8_t robLeft = 0;  // today
    Deadline robCDTime;
    std::vector<ConvoyEnemy> enemies;
    std::vector<ConvoyLog> logQueue;  // the oldest first

    // --- his own task
    bool isEscorting() const { return taskState == ConvoyState::escorting && !taskRemainTime.isOver(); }
    uint32_t refreshPrice() const;
    uint32_t speedupPrice() const;
    void beginDay();

    ConvoyState taskState = ConvoyState::none;
    uint8_t curTaskLevel = 0;  // offered, or under way
    Deadline taskRemainTime;
    ConvoyRewards rewards;
    std::string helperName;  // "": he is alone
    uint8_t tasksLeft = 0;   // today, like these:
    uint32_t refreshCount = 0, speedupCount = 0;

private:
    void OnConvoyList(PacketReader& in);
    void OnNewTask(PacketReader& in, Code code);
    void OnStart(PacketReader& in);
    void OnRob(PacketReader& in);
    void OnClearRobCD(PacketReader& in);
    void OnSpeedup(PacketReader& in);
    void OnFinish(PacketReader& in, Code code);
    void OnEnemyList(PacketReader& in);
    void OnLog(PacketReader& in);
    void OnOwnState(PacketReader& in);
    void OnDelEnemy(PacketReader& in);
    void OnRewardsCut(PacketReader& in);
    void OnTimeChanged(PacketReader& in);
    void setRobCooldown(uint32_t seconds);
    void addToLog(const std::vector<ConvoyLog>& records);
};

extern Convoy g_Convoy;

}  // namespace zav
