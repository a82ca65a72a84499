#pragma once
// How the hero stands with the sign-in, the first recharge and the accumulated recharge (the rebate), as the server tells it,
// and the scripts' activity page. The icons of the main screen follow what is stored here, and what the server says before
// the first map stands is shown when it does.
#include "core/data/Deadline.h"
#include "engine/scene/Node.h"

#include <cstdint>
#include <set>
#include <string_view>

namespace zav {

class NetPacket;
class PacketReader;
struct stNewSignInInfo;

inline constexpr std::string_view kSignInChanged = "sign-in changed";  // another day, or another set of rewards
inline constexpr std::string_view kSignedIn = "signed in";
inline constexpr std::string_view kFirstRechargeMade = "first recharge made";
inline constexpr std::string_view kFirstGiftClaimed = "first gift claimed";
// With a tier, an int: the highest that the recharges reach now, and the one that was claimed.
inline constexpr std::string_view kTierReached = "rebate tier reached";
inline constexpr std::string_view kTierClaimed = "rebate tier claimed";

enum class eNewSignInState { due, canTopUp, done, later };

struct SignInDay {
    uint8_t number = 0;    // from 1; those before it are done
    uint8_t kind = 0;      // which set of rewards
    uint8_t multiple = 0;  // of its reward that he has got

    const stNewSignInInfo* row() const;  // null when the table lacks it
    eNewSignInState getDayState(int day) const;
    static SignInDay read(PacketReader& in);
};

struct ActivityState {  // 439
    bool hasSignInTab = false, hasFirstRechargeTab = false, hasRebateTab = false;
    SignInDay today = {};
    bool hasFirstGift = false;
    std::set<int> claimedTiers = {};
    Deadline rebateEnd = {};
    static ActivityState read(PacketReader& in);
};

class Activity : public engine::Owner {
public:
    static constexpr uint16_t kSignIn = 440, kFillSignIn = 441, kClaimFirstGift = 442, kClaimTier = 443;
    inline static bool todayShowedSignIn = false;  // the page opens by itself once in a run of the program

    Activity();

    static void CmdSignIn(uint8_t day);
    static void CmdFillSignIn(uint8_t day);
    static void CmdReceiveFirstCashReward();
    static void CmdReceiveAccumulateCashReward(uint8_t tier);

    // Whether he has recharged enough, claimed or not.
    static bool CanReceiveFirstCashReward();
    static bool CanReceiveAccumulateCashReward(uint32_t tier);

    static int GetMonthDayNum(int year, int month);
    static int64_t MakeTime(uint32_t year, uint8_t month, uint8_t day);  // the day's first second, since the epoch

    const ActivityState& state() const { return state_; }
    bool firstCashRewardReceived() const { return state_.hasFirstGift; }
    bool hasClaimed(uint32_t tier) const { return state_.claimedTiers.contains(int(tier)); }
    bool isRebateOn() const;  // it has time left, and something to claim

    // --- the scripts' page. One at a time; nothing opens when they have none.
    void openPage(int webPage = 0);  // 1 activities, 2 announcements
    void setPage(engine::Node* page) { page_ = page; }

    void OnPacket(NetPacket* packet);
    void ClearDatas();

private:
    void OnActivitySignInData(PacketReader& in);
    void OnSignInRet(PacketReader& in);
    void OnReceiveFirstCashRewardRet(PacketReader& in);
    void OnReceiveAccumulateCashRewardRet(PacketReader& in);
    bool isPageOpen() const;
    void showIcons() const;
    void offerSignIn();
    void openModulesWhenFree();

    ActivityState state_;
    bool isSignInOffered_ = true;
    engine::Weak<engine::Node> page_;
};

extern Activity g_Activity;

}  // namespace zav
