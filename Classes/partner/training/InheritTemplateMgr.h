#pragma once
// "Config/inherit.dat": what an inheritance costs.
#include "core/config/Table.h"

namespace zav {

struct ExpInheritTemplate {  // the plain kind
    int32_t levelsGained;
    uint32_t experience;
    static ExpInheritTemplate read(const XmlRow& row) { return {row["inheritleveldiff"], row["inheritconsumeexp"]}; }
};

struct GoldInheritTemplate {  // the full kinds: one price or the other
    int32_t heroLevel;
    uint32_t gold;
    uint8_t pills;
    static GoldInheritTemplate read(const XmlRow& row)
    {
        return {row["mainpartnerlevel"], row["inheritconsumegold"], row["inheritconsumepills"]};
    }
};

class InheritTemplateMgr {
public:
    bool LoadConfig(const std::string& file);
    const ExpInheritTemplate* GetExpInheritTpl(int levelsGained) const { return plain_.find(levelsGained); }
    const GoldInheritTemplate* GetGoldInheritTpl(uint16_t heroLevel) const
    {
        return full_.find(uint8_t(heroLevel), "找不到金币传承配置信息main level = %d");
    }
    int vipLevel() const { return vipLevel_; }  // from which the full kinds are offered

private:
    Table<ExpInheritTemplate, int> plain_;
    Table<GoldInheritTemplate, int> full_;
    int vipLevel_ = 0;
};

inline InheritTemplateMgr g_InheritTemplateMgr;

}  // namespace zav
