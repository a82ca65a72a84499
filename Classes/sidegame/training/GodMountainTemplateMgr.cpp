#include "sidegame/training/GodMountainTemplateMgr.h"

namespace zav {

GodMountainTemplateMgr g_GodMountainTemplateMgr;

GodMountainMonsterTemplate GodMountainMonsterTemplate::read(const XmlRow& row)
{
    return {.levelid = row["levelid"],
            .minlevel = row["minlevel"],
            .maxlevel = row["maxlevel"],
            .index = row["index"],
            .npcid = row["npcid"],
            .rewardtype = row["rewardtype"],
            .rewardnum = row["rewardnum"],
            .rewardmoney = row["rewardmoney"],
            .monsterlevel = row["monsterlevel"],
            .text = row["text"]};
}

bool GodMountainTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        guardians_.read(root.child(1));
        oilPrice_ = root.child(2).child(1)["gold"];
    });
}

const GodMountainMonsterTemplate* GodMountainTemplateMgr::GetGodMountainMonster(uint8_t levelId, uint8_t index) const
{
    for (const GodMountainMonsterTemplate& guardian : guardians_)
        if (guardian.levelid == levelId && guardian.index == index) return &guardian;
    return nullptr;
}

}  // namespace zav
