/*
 * Loads the tables of a weekly guild event and answers lookups in them. LoadConfig reduces the
 * week to three moments, the ends of rest, attack and auction, and lengthOf gets a period's length
 * back as the distance between two neighbouring ends. The lookups hand out pointers into the
 * tables or null, so callers test them before use, and they need LoadConfig to have run.
 */
#include "fight/guildboss/RFConfig.h"

#include "core/config/FigureTables.h"
#include "core/ui/UiHelpers.h"

#include <algorithm>

namespace zav {

RFConfig g_RFConfig;

namespace {

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour, kWeek = 7 * kDay;

// The "hours" are minutes of the day in some packages: then at least one of them is above 24.
std::array<int, 3> endsOf(XmlRow week)
{
    const std::array<int, 3> days{week["attack_start_day"], week["attack_end_day"], week["auction_end_day"]};
    const std::array<int, 3> hours{week["attack_start_hour"], week["attack_end_hour"], week["auction_end_hour"]};
    // One value above 24 turns all three into minutes: 1200 becomes 1200 * 60 = 72000 seconds, the
    // same 20:00 that an hour of 20 gives.
    const int unit = std::ranges::max(hours) > 24 ? kMinute : kHour;
    return {days[0] * kDay + hours[0] * unit, days[1] * kDay + hours[1] * unit, days[2] * kDay + hours[2] * unit};
}

}  // namespace

stBossAttr stBossAttr::read(const XmlRow& row)
{
    stBossAttr boss{.groupid = row["groupid"],
                    .groupname = row["groupname"],
                    .npcid = row["npcid"],
                    .needs = {row["anum"], row["bnum"], row["cnum"]}};
    const std::vector<std::string> loot = row["loot"];
    for (const std::string& idAndCount : loot) boss.loot.push_back(uint32_t(toInterger(idAndCount)));
    return boss;
}

bool stBossAttr::isHard() const
{
    // Counts from the first dash: "x-10" is hard, "x-12" and a name without a dash are not.
    const size_t dash = groupname.find('-');
    return dash != groupname.npos && toInterger(groupname.substr(dash + 1)) % 5 == 0;
}

std::string stBossAttr::bossName() const
{
    const ConfigNpcVO* npc = FigureTables::GetNpcCfgByID(uint32_t(npcid));
    return npc ? npc->name : "";
}

uint32_t stBossAttr::modelId() const
{
    const ConfigNpcVO* npc = FigureTables::GetNpcCfgByID(uint32_t(npcid));
    return npc ? npc->modelid : 0;
}

bool RFConfig::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        ends_ = endsOf(root.child("configs").child("config"));
        groups_.read(root.child("bossattrs"), Repeated::keepsFirst, &stBossAttr::groupid);
        auctionGoods_.read(root.child("auctiongoods"), Repeated::keepsFirst, &stAuctionGoods::itemid);
        buyBacks_.read(root.child("buybacks"), Repeated::keepsFirst, &stBuyBack::id);
        for (XmlRow row : root.child("helps")) help_ = std::string(row["des1"]);
    });
}

const stBossAttr* RFConfig::getBossAttrByGroupId(int group) const
{
    return groups_.find(uint8_t(group), "RFConfig::getBossAttrByGroupId====error!");
}

const stBossAttr* RFConfig::getBossAttrByNPCId(uint64_t npcId) const
{
    // The table is keyed by group, so an NPC is sought among the rows, and the first match wins.
    const auto found = groups_.select([=](const stBossAttr& boss) { return boss.npcid == npcId; });
    if (found.empty()) logMissing("RFConfig::getBossAttrByNPCId====error!");
    return found.empty() ? nullptr : found.front();
}

const stAuctionGoods* RFConfig::getAuctionGoods(uint32_t itemId) const
{
    return auctionGoods_.find(itemId, "RFConfig::getAuctionGoods====error!");
}

const stBuyBack* RFConfig::getBuyBack(unsigned step) const
{
    // The size is tested before the cast, since a step of 256 would be narrowed to 0.
    return step <= buyBacks_.size() ? buyBacks_.find(uint8_t(step), "RFConfig::getBuyBack====error!") : nullptr;
}

int RFConfig::lengthOf(RFStatus period) const
{
    // Rest has index 0 and starts where the auction, index 2, ended. An auction from Saturday
    // 20:00 (590400) to Sunday 12:00 (43200) gives -547200, and adding a week makes it 57600
    // seconds, 16 hours.
    const int start = ends_[(size_t(period) + ends_.size() - 1) % ends_.size()];
    return ((ends_[size_t(period)] - start) % kWeek + kWeek) % kWeek;
}

}  // namespace zav
