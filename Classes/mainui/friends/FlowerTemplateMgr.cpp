#include "mainui/friends/FlowerTemplateMgr.h"

namespace zav {

FlowerTemplateMgr g_FlowerTemplateMgr;

SendFlowerTemplate SendFlowerTemplate::read(const XmlRow& row)
{
    return {.level = row["level"],
            .needviplevel = row["needviplevel"],
            .flowernum = row["flowernum"],
            .rewardfame = row["rewardfame"],
            .rewardbuff = row["rewardbuff"],
            .usedcoin = row["usedcoin"],
            .usedgold = row["usedgold"]};
}

ReceiveFlowerTemplate ReceiveFlowerTemplate::read(const XmlRow& row)
{
    return {.level = row["level"],
            .needviplevel = row["needviplevel"],
            .flowernum = row["flowernum"],
            .rewardfame = row["rewardfame"]};
}

bool FlowerTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        giftsPerDay_ = root.child(1)["time"];
        gifts_.read(root.child(2), Repeated::keepsFirst, &SendFlowerTemplate::level);
        tiers_.read(root.child(3), Repeated::keepsFirst, &ReceiveFlowerTemplate::level);
    });
}

}  // namespace zav
