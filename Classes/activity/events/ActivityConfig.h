#pragma once
// The tables of the sign-in, the first recharge, the accumulated recharge and the seven days.
#include "core/config/MapTables.h"
#include "core/data/RewardVO.h"

#include <array>

namespace zav {

ActRewardTpl readActReward(const XmlRow& row);  // as the tables of activities and awards write one
using ActRewards = std::map<uint32_t, ActRewardTpl>;

struct stNewSignInInfo {  // one day of the monthly sign-in
    uint8_t signinnum;    // from 1
    RewardVO reward;
    uint8_t viplevel, viprate;  // from that level on the reward comes so many times
    bool specialicon;
    static stNewSignInInfo read(const XmlRow& row);
};

struct ActFirstCashTpl {
    uint32_t id, pay;  // gold recharged during the activity
    std::string describe;
    ActRewards rewards;
    static ActFirstCashTpl read(const XmlRow& row);
};

struct ActAccumulateCashTpl {  // a tier of the accumulated recharge, or one of the seven days
    uint32_t id, pay;
    std::string name, describe;
    ActRewards rewards;
    static ActAccumulateCashTpl read(const XmlRow& row);
};

// --- the daily and the cumulative sign-in, which no window shows

struct ActDaySignInTpl {
    uint32_t levelid;
    uint8_t minviplevel, maxviplevel, signinday;
    std::array<RewardVO, 3> rewards;
    static ActDaySignInTpl read(const XmlRow& row);
    bool isFor(int vipLevel, int day) const { return minviplevel <= vipLevel && vipLevel <= maxviplevel && signinday == day; }
};

struct ActPileSignInTpl {
    uint8_t levelid, signinnum, ismaxlevel;
    std::array<RewardVO, 3> rewards;
    static ActPileSignInTpl read(const XmlRow& row);
};

class ActivityConfig {
public:
    using SignInSet = Table<stNewSignInInfo, uint8_t>;

    bool LoadConfig_SignIn(const std::string& file);
    bool LoadConfig_FirstCash(const std::string& file);
    bool LoadConfig_AccumulateCash(const std::string& file);
    bool LoadConfig_NewSignIn(const std::string& file);
    bool LoadConfig_sevenreward(const std::string& file);

    // --- null when there is none
    const stNewSignInInfo* signInDay(int kind, int number) const;
    const ActFirstCashTpl* GetActFirstCashTpl(uint32_t id) const { return firstCash.find(id); }
    const ActAccumulateCashTpl* GetActAccumulateTpl(uint32_t id) const { return tiers.find(id); }
    const ActAccumulateCashTpl* getSevenRewardBy(int day) { return getAllSevenRewards().find(uint32_t(day)); }
    const ActDaySignInTpl* GetDaySignInTpl(uint8_t vipLevel, uint8_t day) const;
    const ActDaySignInTpl* GetDaySignInTplById(uint8_t levelId, uint8_t day) const;
    const ActPileSignInTpl* GetPileSignInTplById(uint8_t levelId) const { return cumulativeSignIns.find(levelId); }
    const ActPileSignInTpl* GetPileSignInTplBySumDay(uint8_t count) const;

    const Table<ActAccumulateCashTpl>& getAllSevenRewards();           // reads the table when it has no rows
    int GetDaySignInRewardCount(uint8_t vipLevel, uint8_t day) const;  // of all rows for that level and day
    int GetPileSignInRewardCountById(uint8_t levelId) const;

    ActRewards firstGift() const;  // as the windows show it: nothing while it has no description

    std::array<SignInSet, 2> signInSets;  // by kind
    Table<ActFirstCashTpl> firstCash;
    bool ifrebate = false;  // the first recharge brings double gold
    Table<ActAccumulateCashTpl> tiers;

    OrderedRows<ActDaySignInTpl> dailySignIns;
    Table<ActPileSignInTpl, uint8_t> cumulativeSignIns;
    Table<std::string> signInTexts;

private:
    Table<ActAccumulateCashTpl> sevenDays_;
};

extern ActivityConfig g_ActivityConfigTpl;

inline constexpr uint32_t kFirstGiftRow = 1;
inline constexpr const char* kSevenDaysFile = "Config/act_sevenday.dat";

}  // namespace zav
