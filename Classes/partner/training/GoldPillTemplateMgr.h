#pragma once
// "Config/medicine.dat": one row for each position of the gold pill grid. The table counts from 1, all else from 0.
#include "core/config/Table.h"
#include "partner/training/GoldPillMgr.h"

namespace zav {

struct GoldPillTemplate {
    uint8_t group, level, position;
    std::string groupName, levelName;
    uint32_t attributeid;  // 1 to 3
    uint32_t attributenum;
    uint32_t itemid;   // the pill; without one, its price in gold is paid
    uint8_t viplevel;  // needed to pay in gold

    PillPlace place() const { return {uint8_t(group - 1), uint8_t(level - 1), uint8_t(position - 1)}; }
    static GoldPillTemplate read(const XmlRow& row);
};

class GoldPillTemplateMgr {
public:
    bool LoadConfig(const std::string& file);
    const GoldPillTemplate* GetGoldPillTpl(PillPlace place) const { return pills_.find(place); }
    int GetGoldPillPosNum(uint8_t group, uint8_t level) const;  // both from 0

private:
    Table<GoldPillTemplate, PillPlace> pills_;
};

inline GoldPillTemplateMgr g_GoldPillTplMgr;

}  // namespace zav
