#include "items/mall/MallConfigData.h"

#include <map>

namespace zav {

MallConfigData g_MallConfigData;

MALLCONFIGDATA MALLCONFIGDATA::read(const XmlRow& row)
{
    return {.sheet = row["sheetid"],
            .id = row["goodsid"],
            .itemType = row["itemtype"],
            .itemId = row["itemid"],
            .name = row["name"],
            .description = row["description"],
            .currency = Currency(uint8_t(row["selltype"])),
            .currencyItem = row["selltypeid"],
            .fullPrice = row["costnum"],
            .pile = row["pilenum"],
            .limitKind = row["numberlimit"],
            .limit = row["limitpara1"],
            .rebate = row["isrebate"],
            .rebatePrice = row["costrebate"],
            .badge = Badge(uint8_t(row["table"])),
            .condition = Condition(uint8_t(row["buylimit"])),
            .conditionText = row["limitpara"],
            .conditionCount = row["paranum"]};
}

MallState MALLCONFIGDATA::stateOfCondition() const
{
    static const std::map<Condition, MallState> states{
        {Condition::firstCountdown, MallState::firstCountdown}, {Condition::secondCountdown, MallState::secondCountdown},
        {Condition::thirdCountdown, MallState::thirdCountdown}, {Condition::ownsItem, MallState::needsItem},
        {Condition::firstFlag, MallState::firstFlag},           {Condition::secondFlag, MallState::secondFlag},
    };
    return states.contains(condition) ? states.at(condition) : MallState::none;
}

bool MallConfigData::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        goods_.read(root.child(1), Repeated::keepsFirst,
                    [](const MALLCONFIGDATA& row) { return std::pair(row.sheet, row.id); });
        sheetNames_.readPairs(root.child(2), Repeated::keepsFirst, "sheetid", "sheetname");
    });
}

}  // namespace zav
