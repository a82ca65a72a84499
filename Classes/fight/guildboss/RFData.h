#pragma once
// The guild's reborn boss. A week has three periods: the guild rests and looks at the bosses, its members attack the current
// one, and if he fell they bid their contribution for his treasure. enter() is the way in.
// A period ends only while that is open, so the state is fresh only then.
#include "core/data/Deadline.h"
#include "core/data/TimerManager.h"
#include "fight/guildboss/RFConfig.h"

#include <map>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;

inline constexpr std::string_view kGuildBossTold = "guild boss told";        // all anew, and the guild has a current boss
inline constexpr std::string_view kGuildBossChanged = "guild boss changed";  // period, hit points, ranking or attacks
inline constexpr std::string_view kGuildBossSecondPassed = "guild boss second passed";
inline constexpr std::string_view kGuildAuctionTold = "guild auction told";        // other items
inline constexpr std::string_view kGuildAuctionChanged = "guild auction changed";  // a price, or the contribution
inline constexpr std::string_view kGuildAuctionOver = "guild auction over";

enum class eRFAttack_Type : uint8_t { free, gold };

struct stRankInfo {
    std::string name = {};
    uint32_t damage = 0;
};

struct stRFAttacks {  // the hero's own, of this period
    uint32_t damage = 0;
    Deadline cooldown = {};
    uint8_t freeLeft = 0, bought = 0;
};

struct stRFBaseInfo {
    RFStatus status = RFStatus::rest;
    Deadline countdown = {};                                 // until the next period
    std::map<uint16_t, std::vector<uint8_t>> progress = {};  // by group: towards each of its needs
    int currentGroup = 0;                                    // 0: none
    uint32_t hitPoints = 0, maxHitPoints = 0;
    std::map<uint8_t, stRankInfo> ranking = {};  // by position
    stRFAttacks own = {};

    int shownGroup() const { return currentGroup != 0 ? currentGroup : 1; }
    uint8_t progressOf(uint16_t group, size_t need) const;  // what was not told is 0
};

struct stRFAuctionInfo {
    uint32_t itemId = 0;
    uint8_t bidFlag = 0;                // not 0: the hero may not bid now
    uint32_t price = 0, nextPrice = 0;  // in contribution
};

class RFData {
public:
    enum Code : uint16_t { kInfo = 1025, kAttack, kAuctionInfo = 1028, kBid, kExit };
    enum Push : uint16_t { kHitPoints = 10009, kRanking, kPrice, kPeriodOver };

    static void enter();  // the reply opens the window
    static void sendRFInfo();
    static void sendRFAttack(eRFAttack_Type type);
    static void sendRFAuctionInfo();  // its reply opens the auction
    static void sendRFAuction(uint8_t index);
    static void sendRFExit();

    void getPacket(NetPacket* packet);
    void ClearData() { *this = {}; }
    void passSecond();

    const stRFBaseInfo& info() const { return info_; }
    const std::vector<stRFAuctionInfo>& auction() const { return auction_; }
    uint32_t contribution() const { return contribution_; }

private:
    void getRFInfo(PacketReader& in);
    void getRFAttack(PacketReader& in);
    void getRFAuctionInfo(PacketReader& in);
    void getRFAuctionChange(PacketReader& in, const char* complaint);
    void getRFBossHpChange(PacketReader& in);
    void getRFRankChange(PacketReader& in);
    void getRFStatusEndChange(PacketReader& in);
    void beginPeriod(RFStatus period);

    stRFBaseInfo info_;
    std::vector<stRFAuctionInfo> auction_;
    uint32_t contribution_ = 0;
};

extern RFData g_RFData;

// Counts the seconds of g_RFData for as long as it lives.
class RFTimerDelegate : public TimerDelegate {
public:
    RFTimerDelegate() { TimerManager::getInstance().addDelegate("REBRON_FAMILY", this); }
    void tickCallBackHandler(std::string, float) override { g_RFData.passSecond(); }
};

}  // namespace zav
