/*
 * Reads one data file into a base record and the tables of sites, seals, incomes and prices, then
 * answers price and reward questions from them. Times stand in minutes in the file and become
 * seconds while a row is read, so the fields hold seconds throughout. Callers count qualities and
 * slot types from 1, the arrays from 0, and shared helpers check the range and shift the index. No
 * lookup here loads the file, so loadForbiddanceConfig must come first.
 */
#include "core/config/ForbiddanceTables.h"

namespace zav {

// 5 minutes become 300. The result has 16 bits, so 1092 minutes (65520 seconds) is the most that
// fits.
static uint16_t seconds(XmlValue minutes) { return uint16_t(int(minutes) * 60); }

// row["level3iconid"] is numbered(row, "level", 3, "iconid").
static XmlValue numbered(const XmlRow& row, const char* before, size_t number, const char* after = "")
{
    // The joined name lives only until the end of this statement, so the lookup must be done
    // within it.
    return row[(before + std::to_string(number) + after).c_str()];
}

ConfigForbiddance ConfigForbiddance::read(const XmlRow& row)
{
    return {.des = row["des"],
            .refreshuesdgold = row["refreshuesdgold"],
            .topgold = row["topgold"],
            .onetouchfulluesdgold = row["onetouchfulluesdgold"],
            .bloodrecovertime = seconds(row["bloodrecovertime"]),
            .bloodlimit = row["bloodlimit"],
            .onetouchmudaropviplevel = row["onetouchmudaropviplevel"],
            .onetouchfullopviplevel = row["onetouchfullopviplevel"],
            .siteupopviplevel = row["siteupopviplevel"]};
}

ConfigFceSite ConfigFceSite::read(const XmlRow& row)
{
    ConfigFceSite site{.siteid = row["siteid"], .presite = row["presite"]};
    // The attributes count from 1: quality1op goes to qualities[0], quality3op to qualities[2].
    for (size_t i = 0; i < site.qualities.size(); ++i)
        site.qualities[i] = {.op = numbered(row, "quality", i + 1, "op"),
                             .res = numbered(row, "quality", i + 1, "res"),
                             .effect = numbered(row, "quality", i + 1, "effect"),
                             .cd = seconds(numbered(row, "quality", i + 1, "cd"))};
    return site;
}

ConfigMudra ConfigMudra::read(const XmlRow& row)
{
    ConfigMudra mudra{.type = row["type"], .oplevel = row["oplevel"], .iconid = row["iconid"]};
    // Both arrays have five entries, so one loop fills them. The plain iconid above is an
    // attribute of its own, apart from level1iconid to level5iconid.
    for (size_t i = 0; i < mudra.iconids.size(); ++i) {
        // XmlValue converts to several types, and a string can be assigned from more than one of
        // them, so the wanted type is named.
        mudra.resourceids[i] = std::string(numbered(row, "level", i + 1, "resourceid"));
        mudra.iconids[i] = std::string(numbered(row, "level", i + 1, "iconid"));
    }
    return mudra;
}

ConfigFceIncome ConfigFceIncome::read(const XmlRow& row)
{
    ConfigFceIncome income{.level = row["level"]};
    for (size_t i = 0; i < income.coins.size(); ++i) {
        income.coins[i] = numbered(row, "coin", i + 1);
        income.exps[i] = numbered(row, "exp", i + 1);
    }
    return income;
}

ConfigFceClearCD ConfigFceClearCD::read(const XmlRow& row)
{
    return {.lowcdtime = seconds(row["lowcdtime"]), .highcdtime = seconds(row["highcdtime"]), .needgold = row["needgold"]};
}

// The seven parts are found by position, so their order in the file matters. Where a key is
// repeated the first row stays. Clearing prices are keyed by their lower bound, already in
// seconds.
bool ForbiddanceTables::loadForbiddanceConfig()
{
    return readTable("Config/forbiddance.dat", [](XmlRow root) {
        fceBaseConfig = ConfigForbiddance::read(root.child(1));
        sites.read(root.child(2), Repeated::keepsFirst, &ConfigFceSite::siteid);
        mudras.read(root.child(3), Repeated::keepsFirst, &ConfigMudra::type);
        incomes.read(root.child(4), Repeated::keepsFirst, &ConfigFceIncome::level);
        clearCDs.read(root.child(5), Repeated::keepsFirst, &ConfigFceClearCD::lowcdtime);
        bloodLimits.readPairs(root.child(6), Repeated::keepsFirst, "viplevel", "boughtnumlimit");
        bloodPrices.readPairs(root.child(7), Repeated::keepsFirst, "boughtnum", "usegold");
    });
}

const ConfigMudra* ForbiddanceTables::getMudra(uint8_t type) { return mudras.find(type, "ConfigData::getMudra 解析异常"); }

uint32_t ForbiddanceTables::getBuyBloodNum(uint8_t vip)
{
    return bloodLimits.value(vip, "ConfigData::getBuyBloodNum 解析异常");
}

uint32_t ForbiddanceTables::getBuyBloodPirce(uint8_t purchase)
{
    return bloodPrices.value(purchase, "ConfigData::getBuyBloodPirce 解析异常");
}

// Takes the result of a table search as it is, so an unknown site (null) and a quality outside 1
// to 3 end in the same complaint. Quality 2 is entry 1.
static const ConfigFceSite::Quality* qualityOf(const ConfigFceSite* site, uint8_t quality, const char* complaint)
{
    if (site && quality >= 1 && quality <= site->qualities.size()) return &site->qualities[quality - 1u];
    logMissing(complaint);
    return nullptr;
}

// 0 also stands for an unknown site or quality; only the log tells.
uint32_t ForbiddanceTables::getBuyGroundPirce(uint8_t site, uint8_t quality)
{
    auto* found = qualityOf(sites.find(site), quality, "ConfigData::getBuyGroundPirce 解析异常");
    return found ? found->op : 0;
}

uint32_t ForbiddanceTables::getFceRewardAdd(uint8_t site, uint8_t quality)
{
    auto* found = qualityOf(sites.find(site), quality, "ConfigData::getFceMoneyRewardAdd 解析异常");
    // Whole division drops the rest: 1250 hundredths give 12 percent, the unit in which the reward
    // methods take their bonus.
    return found ? found->effect / 100 : 0;
}

// Adds the bonus and cuts off the fraction: 333 with 50 percent is 499.5 and gives 499. A missing
// level (null) or a type outside 1 to 5 is logged and gives 0.
static uint64_t reward(const std::array<uint32_t, 5>* amounts, uint8_t type, int bonusPercent, const char* complaint)
{
    if (amounts && type >= 1 && type <= amounts->size()) return uint64_t((*amounts)[type - 1u] * (1 + bonusPercent * 0.01));
    logMissing(complaint);
    return 0;
}

uint64_t ForbiddanceTables::getFceMoneyReward(uint8_t level, uint8_t type, int bonusPercent)
{
    auto* income = incomes.find(level);
    // An unknown level is passed on as null, so that reward reports it the same way as a bad type.
    return reward(income ? &income->coins : nullptr, type, bonusPercent, "ConfigData::getFceMoneyReward 解析异常");
}

uint64_t ForbiddanceTables::getFceExpReward(uint8_t level, uint8_t type, int bonusPercent)
{
    auto* income = incomes.find(level);
    return reward(income ? &income->exps : nullptr, type, bonusPercent, "ConfigData::getFceExpReward 解析异常");
}

// Walks the rows because a waiting time mostly falls between the keys. With rows 0 to 600 and 600
// to 1800, 600 seconds belong to the first and 601 to the second. 0 is above no lower bound, so it
// is logged and gives null. Inside this method seconds is the parameter, not the function above.
const ConfigFceClearCD* ForbiddanceTables::getFceClearCDPrice(uint16_t seconds)
{
    for (auto& [low, price] : clearCDs)
        if (price.lowcdtime < seconds && seconds <= price.highcdtime) return &price;
    logMissing("ConfigData::getFceClearCDPrice(uint16_t seconds) 异常");
    return nullptr;
}

}  // namespace zav
