#include "partner/training/GoldPillTemplateMgr.h"

#include <algorithm>

namespace zav {

GoldPillTemplate GoldPillTemplate::read(const XmlRow& row)
{
    return {.group = row["medicinegroup"],
            .level = row["medicinesubgroup"],
            .position = row["medicinesubgroupordinal"],
            .groupName = row["medicinename"],
            .levelName = row["subgroupname"],
            .attributeid = row["attributeid"],
            .attributenum = row["attributenum"],
            .itemid = row["itemid"],
            .viplevel = row["viplevel"]};
}

bool GoldPillTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(
        file, [this](XmlRow root) { pills_.read(root.child(1), Repeated::keepsFirst, &GoldPillTemplate::place); }, "");
}

int GoldPillTemplateMgr::GetGoldPillPosNum(uint8_t group, uint8_t level) const
{
    return int(
        std::ranges::count_if(pills_, [&](auto& pill) { return pill.first.group == group && pill.first.level == level; }));
}

}  // namespace zav
