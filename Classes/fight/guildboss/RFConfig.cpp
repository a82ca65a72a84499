#include "fight/guildboss/RFConfig.h"

#include "core/config/FigureTables.h"
#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Clock.h"

namespace zav {

RFConfig g_RFConfig;

namespace {

constexpr int kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;

int secondOfWeek(uint8_t day, uint16_t hour) { return day * kDay + hour * kHour; }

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
        const XmlRow week = root.child("configs").child("config");
        ends_ = {secondOfWeek(week["attack_start_day"], week["attack_start_hour"]),
                 secondOfWeek(week["attack_end_day"], week["attack_end_hour"]),
                 secondOfWeek(week["auction_end_day"], week["auction_end_hour"])};
        groups_.read(root.child("bossattrs"), Repeated::keepsFirst, &stBossAttr::groupid);
        buyBacks_.read(root.child("buybacks"), Repeated::keepsFirst, &stBuyBack::id);
        for (XmlRow row : root.child("helps")) help_ = std::string(row["des1"]);
    });
}

const stBossAttr* RFConfig::getBossAttrByGroupId(int group) const
{
    return groups_.find(uint8_t(group), "RFConfig::getBossAttrByGroupId====error!");
}

const stBuyBack* RFConfig::getBuyBack(unsigned step) const
{
    return step <= buyBacks_.size() ? buyBacks_.find(uint8_t(step), "RFConfig::getBuyBack====error!") : nullptr;
}

int RFConfig::secondsToEnd(RFStatus period, int secondOfWeek) const
{
    return ((ends_[size_t(period)] - secondOfWeek) % kWeek + kWeek) % kWeek;
}

int RFConfig::lengthOf(RFStatus period) const
{
    return secondsToEnd(period, ends_[(size_t(period) + ends_.size() - 1) % ends_.size()]);
}

int RFConfig::leftOf(RFStatus period) const
{
    return secondsToEnd(period, Util::getLocalTime(engine::wallSeconds()).tm_wday * kDay + int(Util::getSecondNow()));
}

}  // namespace zav
