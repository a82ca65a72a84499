#pragma once
// The guild prayer, "Config/family_pray.dat": how often a day, what it brings, and what one for gold costs.
#include "core/config/Table.h"

namespace zav {

struct PrayIncome {
    uint16_t familylevel;
    uint32_t familymoney, contribution;
    static PrayIncome read(const XmlRow& row)
    {
        return {.familylevel = row["familylevel"], .familymoney = row["familymoney"], .contribution = row["contribution"]};
    }
};

class PrayConfigData {
public:
    static PrayConfigData& getInstance();
    bool loadConfig(const std::string& file);

    int needFamilyLevel = 0, prayTimes = 0, criticalPro = 0, goldNeedVipLevel = 0;

    // Each by the low byte of its argument; null or 0 without a row.
    uint32_t getPrayGoldByTime(int number) const { return prices_.value(uint8_t(number)); }  // 1: the day's first prayer
    const PrayIncome* getPrayIncomByLevel(int guildLevel) const { return income_.find(uint8_t(guildLevel)); }
    const PrayIncome* getPrayCriticalIncomByLevel(int guildLevel) const { return criticalIncome_.find(uint8_t(guildLevel)); }
    uint32_t getPrayYuliByLevel(int heroLevel) const { return insight_.value(uint8_t(heroLevel)); }
    uint32_t getPrayCriticalYuliByLevel(int heroLevel) const { return criticalInsight_.value(uint8_t(heroLevel)); }

private:
    Table<PrayIncome, uint8_t> income_, criticalIncome_;
    Table<uint32_t, uint8_t> insight_, criticalInsight_, prices_;
};

}  // namespace zav
