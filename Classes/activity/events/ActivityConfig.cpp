#include "activity/events/ActivityConfig.h"

#include <algorithm>

namespace zav {

ActivityConfig g_ActivityConfigTpl;

namespace {

ActRewards readRewards(const XmlRow& parent, Repeated repeated)
{
    ActRewards rewards;
    for (XmlRow row : parent)
        if (repeated == Repeated::keepsLast || !rewards.contains(row["id"])) rewards[row["id"]] = readActReward(row);
    return rewards;
}

std::array<RewardVO, 3> readSlots(const XmlRow& row)
{
    return {{{.type = row["rewardtype1"], .value = row["rewarditemid1"], .count = row["rewardnum1"]},
             {.type = row["rewardtype2"], .value = row["rewarditemid2"], .count = row["rewardnum2"]},
             {.type = row["rewardtype3"], .value = row["rewarditemid3"], .count = row["rewardnum3"]}}};
}

int rewardCount(const std::array<RewardVO, 3>& slots)
{
    return int(std::ranges::count_if(slots, [](const RewardVO& reward) { return reward.count != 0; }));
}

}  // namespace

ActRewardTpl readActReward(const XmlRow& row)
{
    return {.groupno = row["id"],
            .rewardtype = row["rewardtype"],
            .itemid = row["itemid"],
            .mincount = row["count"],
            .description = row["tips"],
            .name = row["name"],
            .icon = row["icon"],
            .picture = row["pic"]};
}

stNewSignInInfo stNewSignInInfo::read(const XmlRow& row)
{
    return {.signinnum = row["signinnum"],
            .reward = {.type = row["rewardtype"], .value = row["itemid"], .count = row["count"]},
            .viplevel = row["viplevel"],
            .viprate = row["viprate"],
            .specialicon = int(row["specialicon"]) != 0};
}

ActFirstCashTpl ActFirstCashTpl::read(const XmlRow& row)
{
    return {.id = row["id"], .pay = row["pay"], .describe = row["describe"], .rewards = readRewards(row, Repeated::keepsFirst)};
}

ActAccumulateCashTpl ActAccumulateCashTpl::read(const XmlRow& row)
{
    return {.id = row["id"],
            .pay = row["pay"],
            .name = row["name"],
            .describe = row["describe"],
            .rewards = readRewards(row, Repeated::keepsFirst)};
}

ActDaySignInTpl ActDaySignInTpl::read(const XmlRow& row)
{
    return {.levelid = row["levelid"],
            .minviplevel = row["minviplevel"],
            .maxviplevel = row["maxviplevel"],
            .signinday = row["signinday"],
            .rewards = readSlots(row)};
}

ActPileSignInTpl ActPileSignInTpl::read(const XmlRow& row)
{
    return {
        .levelid = row["levelid"], .signinnum = row["signinnum"], .ismaxlevel = row["ismaxlevel"], .rewards = readSlots(row)};
}

bool ActivityConfig::LoadConfig_SignIn(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        dailySignIns.read(root.child(1));
        cumulativeSignIns.read(root.child(2), Repeated::keepsFirst, &ActPileSignInTpl::levelid);
        signInTexts.readPairs(root.child(3), Repeated::keepsFirst, "textid", "text");
    });
}

bool ActivityConfig::LoadConfig_FirstCash(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        firstCash.read(root.child(1), Repeated::keepsFirst, &ActFirstCashTpl::id);
        ifrebate = int(root.child(2)["ifrebate"]) == 1;
    });
}

bool ActivityConfig::LoadConfig_AccumulateCash(const std::string& file)
{
    return readTable(file, [this](XmlRow root) { tiers.read(root.child(1), Repeated::keepsFirst, &ActAccumulateCashTpl::id); });
}

bool ActivityConfig::LoadConfig_NewSignIn(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        signInSets[0].read(root.child(1), Repeated::keepsFirst, &stNewSignInInfo::signinnum);
        signInSets[1].read(root.child(2), Repeated::keepsFirst, &stNewSignInInfo::signinnum);
    });
}

bool ActivityConfig::LoadConfig_sevenreward(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        std::map<uint32_t, ActAccumulateCashTpl> days;
        for (XmlRow row : root.child(1))
            days[row["id"]] = {.id = row["id"],
                               .pay = 0,
                               .name = row["name"],
                               .describe = row["des"],
                               .rewards = readRewards(row, Repeated::keepsLast)};
        sevenDays_.replace(std::move(days));
    });
}

const stNewSignInInfo* ActivityConfig::signInDay(int kind, int number) const
{
    return size_t(kind) < signInSets.size() ? signInSets[size_t(kind)].find(uint8_t(number)) : nullptr;
}

const Table<ActAccumulateCashTpl>& ActivityConfig::getAllSevenRewards()
{
    if (sevenDays_.empty()) LoadConfig_sevenreward(kSevenDaysFile);
    return sevenDays_;
}

const ActDaySignInTpl* ActivityConfig::GetDaySignInTpl(uint8_t vipLevel, uint8_t day) const
{
    for (const ActDaySignInTpl& row : dailySignIns)
        if (row.isFor(vipLevel, day)) return &row;
    return nullptr;
}

const ActDaySignInTpl* ActivityConfig::GetDaySignInTplById(uint8_t levelId, uint8_t day) const
{
    for (const ActDaySignInTpl& row : dailySignIns)
        if (row.levelid == levelId && row.signinday == day) return &row;
    return nullptr;
}

const ActPileSignInTpl* ActivityConfig::GetPileSignInTplBySumDay(uint8_t count) const
{
    for (const auto& [id, row] : cumulativeSignIns)
        if (row.signinnum == count) return &row;
    return nullptr;
}

int ActivityConfig::GetDaySignInRewardCount(uint8_t vipLevel, uint8_t day) const
{
    int count = 0;
    for (const ActDaySignInTpl& row : dailySignIns)
        if (row.isFor(vipLevel, day)) count += rewardCount(row.rewards);
    return count;
}

int ActivityConfig::GetPileSignInRewardCountById(uint8_t levelId) const
{
    const ActPileSignInTpl* row = GetPileSignInTplById(levelId);
    return row ? rewardCount(row->rewards) : 0;
}

ActRewards ActivityConfig::firstGift() const
{
    const ActFirstCashTpl* row = GetActFirstCashTpl(kFirstGiftRow);
    return row && !row->describe.empty() ? row->rewards : ActRewards();
}

}  // namespace zav
