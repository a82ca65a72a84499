#pragma once
// The forbidden-art seals: their planting sites, incomes and prices. Callers reach all of it through ConfigData.
#include "core/config/Table.h"

#include <array>

namespace zav {

struct ConfigForbiddance {  // what holds for all sites
    std::string des;        // the rules, as players read them
    uint8_t refreshuesdgold, topgold, onetouchfulluesdgold;
    uint16_t bloodrecovertime;  // seconds
    uint8_t bloodlimit;
    uint8_t onetouchmudaropviplevel, onetouchfullopviplevel, siteupopviplevel;
    static ConfigForbiddance read(const XmlRow& row);
};

struct ConfigFceSite {
    struct Quality {
        uint16_t op;  // gold that opens the site in this quality, or raises it
        std::string res;
        uint16_t effect;  // more income, in hundredths of a percent
        uint16_t cd;      // seconds
    };
    uint8_t siteid;
    uint8_t presite;                   // must be open first
    std::array<Quality, 3> qualities;  // 1 to 3
    static ConfigFceSite read(const XmlRow& row);
};

struct ConfigMudra {  // a seal
    uint8_t type;     // 1 experience, 2 money
    uint8_t oplevel;  // hero's level that opens it
    std::string iconid;
    std::array<std::string, 5> resourceids, iconids;  // by its level, 1 to 5
    static ConfigMudra read(const XmlRow& row);
};

struct ConfigFceIncome {
    uint8_t level;
    std::array<uint32_t, 5> coins, exps;  // by the seal's slot type, 1 to 5
    static ConfigFceIncome read(const XmlRow& row);
};

struct ConfigFceClearCD {
    uint16_t lowcdtime, highcdtime;  // seconds: more than the first, at most the second
    uint8_t needgold;
    static ConfigFceClearCD read(const XmlRow& row);
};

struct ForbiddanceTables {
    static bool loadForbiddanceConfig();

    static const ConfigMudra* getMudra(uint8_t type);
    static uint32_t getBuyBloodNum(uint8_t vip);
    static uint32_t getBuyBloodPirce(uint8_t purchase);
    static uint32_t getBuyGroundPirce(uint8_t site, uint8_t quality);
    static uint32_t getFceRewardAdd(uint8_t site, uint8_t quality);  // percent
    static uint64_t getFceMoneyReward(uint8_t level, uint8_t type, int bonusPercent);
    static uint64_t getFceExpReward(uint8_t level, uint8_t type, int bonusPercent);
    static const ConfigFceClearCD* getFceClearCDPrice(uint16_t seconds);

    static inline ConfigForbiddance fceBaseConfig{};

private:
    static inline Table<ConfigFceSite> sites;
    static inline Table<ConfigMudra> mudras;
    static inline Table<ConfigFceIncome> incomes;
    static inline Table<ConfigFceClearCD> clearCDs;
    static inline Table<uint32_t> bloodLimits, bloodPrices;  // by VIP level, by purchase
};

}  // namespace zav
