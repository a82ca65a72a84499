#pragma once
// The helper hub gathers what there is to do each day: world and guild activities, daily welfare, daily tasks and the quiz.
// This keeps what its pages show. Each tab asks the server, and the reply puts that tab's page into the hub if the player still
// wants it; any other reply only refreshes the page that he looks at. The one request that clears a cool-down for gold,
// whoever's it is, lives here too.
#include "activity/helper/tiles.h"
#include "core/data/Deadline.h"

#include <string_view>
#include <vector>

namespace zav {

class NetPacket;
class PacketReader;

// Gold was touched; the value is how often, an int.
inline constexpr std::string_view kGoldTouched = "gold was touched";
inline constexpr std::string_view kWelfareTold = "welfare told";  // anew, to those who show it
inline constexpr std::string_view kDailyBoxClaimed = "daily box claimed";

struct ACTIVITY_INFO {
    uint8_t type = 0;  // an eWorldActivityType or a GuildActivity
    uint32_t id = 0;   // the boss, the quiz's question, the game of the ninja road
    uint8_t param = 0;
    uint8_t count = 0;  // world: times left. Guild: times used
    uint8_t limit = 0;  // guild: times allowed. Boss: 1 when it is over, and `time` is then 1 if he was beaten
    uint32_t time = 0;  // world: seconds of cool-down. Boss: its start, in seconds after midnight. Guild: not 0 while it waits
    int16_t state = 0;  // boss: 0 while it is not open. War: its phase. Quiz: the price of a paid answer
    Deadline countdown = {};  // to the end of the cool-down, or to the boss's start
    static ACTIVITY_INFO read(PacketReader& in);
};

struct DAILY_REWARD_INFO {
    ePromotionType type = ePromotionType::none;
    int16_t count = 0;   // not 0 while it can be claimed. Touch gold: touches used today
    uint16_t price = 0;  // of the next touch
    uint32_t value = 0;  // the arena rank
    static DAILY_REWARD_INFO read(PacketReader& in);
};

struct TASK_INFO {
    uint8_t type = 0;  // its row of "Config/daily.dat"
    uint8_t done = 0, total = 0;
    bool finished = false;
    static TASK_INFO read(PacketReader& in);
    bool isOpen() const { return done != total; }
};

struct DailyTasks {
    uint16_t liveness = 0;
    uint8_t stage = 0;  // boxes claimed
    std::vector<TASK_INFO> tasks = {};
};

struct Question {
    uint32_t id = 0;
    uint16_t price = 0;  // of a paid answer
};

class HelperData {
public:
    static constexpr uint16_t kWelfare = 163, kClaimWelfare = 164, kGoldFinger = 165, kTouchOften = 166, kActivities = 170,
                              kAnswer = 171, kClearCooldown = 175, kDailyTasks = 1010, kClaimBox = 1011;

    void CmdLittleAssistBaseInfo(eHelpTabType tab);  // world or guild
    void CmdDailyWelfare();
    static void CmdReceiveDailyWelfare(ePromotionType type);
    static void CmdUseGoldFinger(uint32_t amount);
    static void CmdTouchGoldBat(uint8_t batch);
    static void CmdPuzzleInfo(uint32_t answer, bool paid);
    static void CmdClearCD(Cooldown kind, uint32_t value);
    static void CmdDailyTaskInfo();
    static void CmdReceiveDailyTaskReward();
    void refreshPage();  // that the hub shows
    void beginDay();
    void OnPacket(NetPacket* packet);

    const std::vector<ACTIVITY_INFO>& activities() const { return activities_; }
    const std::vector<ACTIVITY_INFO>& guildActivities() const { return guildActivities_; }
    const ACTIVITY_INFO* getWorldActivityInfo(eWorldActivityType type, uint8_t bossId = 0) const;
    ACTIVITY_INFO getWorldActivityDetial(GuildActivity type) const;  // all 0, with a log line, when there is none
    Question nextQuestion() const;

    const DAILY_REWARD_INFO* getPromotionInfo(ePromotionType type) const;
    DAILY_REWARD_INFO getDailyRewardInfo(ePromotionType type) const;  // all 0, with a log line, when there is none
    int touchesLeft() const;                                          // today; never below 0

    const DailyTasks& dailyTasks() const { return dailyTasks_; }

    // --- the tile that the guide points at, until it was shown
    void setMTenum(int module);
    eWorldActivityType worldTarget = eWorldActivityType::none;
    ePromotionType promotionTarget = ePromotionType::none;

    void ClearDatas() { *this = {}; }

private:
    void OnDailyWelfare(PacketReader& in);
    void OnReceiveDailyWelfare(PacketReader& in);
    static void OnUseGoldFinger(PacketReader& in);
    void OnTouchGoldBat(PacketReader& in);
    void OnLittleAssistBaseInfo(PacketReader& in);
    void OnPuzzleInfo(PacketReader& in);
    void OnClearCD(PacketReader& in);
    void OnDailyTaskInfo(PacketReader& in);
    void OnReceiveDailyTaskReward(PacketReader& in);
    void keepTouches(int16_t used, uint16_t price);

    std::vector<ACTIVITY_INFO> activities_, guildActivities_;
    std::vector<DAILY_REWARD_INFO> welfare_;
    DailyTasks dailyTasks_;
    Question nextQuestion_;                  // as the last answer's reply named it
    int questionsLeft_ = 0;                  // after that answer
    eHelpTabType tab_ = eHelpTabType::none;  // whose activities were asked for last
    int welfareRequests_ = 0;                // still unanswered
};

extern HelperData g_HelperData;

}  // namespace zav
