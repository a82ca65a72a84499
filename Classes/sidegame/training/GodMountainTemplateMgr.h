#pragma once
// The guardians of the training ground and the price of its oil: "Config/sorvelhill.dat".
#include "core/config/Table.h"

namespace zav {

struct GodMountainMonsterTemplate {
    uint8_t levelid, minlevel, maxlevel;  // the band of the hero's levels
    uint8_t index;                        // the stage
    uint32_t npcid;
    uint8_t rewardtype;
    uint32_t rewardnum, rewardmoney;
    uint8_t monsterlevel;
    std::string text;  // the help
    static GodMountainMonsterTemplate read(const XmlRow& row);
};

class GodMountainTemplateMgr {
public:
    bool LoadConfig(const std::string& file);
    const GodMountainMonsterTemplate* GetGodMountainMonster(uint8_t levelId, uint8_t index) const;
    uint32_t oilPrice() const { return oilPrice_; }

private:
    OrderedRows<GodMountainMonsterTemplate> guardians_;
    uint32_t oilPrice_ = 0;
};

extern GodMountainTemplateMgr g_GodMountainTemplateMgr;

}  // namespace zav
