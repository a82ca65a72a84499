#pragma once
// What the gold mall may sell, at which price and to whom: "Config/market.dat". What it sells now, the server says.
#include "core/config/Table.h"

namespace zav {

// What the server says of a goods. It may send several for one.
enum class MallState : uint8_t {
    none,
    saleEnd,  // seconds, as the three countdowns until it can be bought
    firstCountdown,
    secondCountdown,
    needsItem,  // yes or no, as the two flags
    firstFlag,
    secondFlag,
    thirdCountdown,
};

struct MALLCONFIGDATA {
    enum class Currency : uint8_t { none, silver, gold, item };
    enum class Badge : uint8_t { none, hot, fresh };
    enum class Condition : uint8_t {
        none,
        leastLevel,
        vipRange,
        firstCountdown,
        secondCountdown,
        ownsItem,
        achievePoints,
        highestLevel,
        firstFlag,
        secondFlag,
        thirdCountdown,
    };

    uint16_t sheet;
    uint32_t id;       // within its sheet
    uint8_t itemType;  // a RewardType
    uint32_t itemId;
    std::string name, description;
    Currency currency;
    uint32_t currencyItem;
    uint32_t fullPrice;
    uint8_t pile;       // things for one purchase
    uint8_t limitKind;  // 0: none; 1 to 4 name the period, which the server keeps
    uint8_t limit;      // purchases
    uint8_t rebate;     // 0: none
    uint32_t rebatePrice;
    Badge badge;
    Condition condition;
    std::string conditionText;  // a level, a range "3,6", an item
    uint8_t conditionCount;     // of that item

    static MALLCONFIGDATA read(const XmlRow& row);

    uint32_t price() const { return rebate == 0 ? fullPrice : rebate == 1 ? rebatePrice : 0; }
    MallState stateOfCondition() const;  // none: the client can tell by itself whether it is met
    uint32_t referenceId() const { return currency == Currency::item ? currencyItem : itemId; }
    bool isSoldOut(int bought) const { return limitKind != 0 && bought >= limit; }
};

class MallConfigData {
public:
    bool LoadConfig(const std::string& file);

    const MALLCONFIGDATA* getItemDataByKey(uint16_t sheet, uint32_t goods) const { return goods_.find({sheet, goods}); }
    // 0 when there is no such row.
    uint32_t getItemId(uint16_t sheet, uint32_t goods) const { return goods_.value({sheet, goods}).itemId; }
    uint8_t getBuyItemCount(uint16_t sheet, uint32_t goods) const { return goods_.value({sheet, goods}).limit; }
    const Table<std::string, uint16_t>& sheetNames() const { return sheetNames_; }

private:
    Table<MALLCONFIGDATA, std::pair<uint16_t, uint32_t>> goods_;
    Table<std::string, uint16_t> sheetNames_;
};

extern MallConfigData g_MallConfigData;

}  // namespace zav
