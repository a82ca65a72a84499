#pragma once
// "Config/train.dat": how far a partner can be trained at each level, and what the five styles of training cost.
#include "core/config/Table.h"

namespace zav {

struct EducateTemplate {
    uint8_t level;
    int32_t maxtrain;       // of each of the three trained values
    uint32_t trainconsume;  // silver, for one training in the first style
    static EducateTemplate read(const XmlRow& row);
};

struct EducateStyleTemplate {
    uint8_t number;  // from 1; windows and messages count from 0
    uint32_t price;  // gold; the first style is priced by the level
    uint8_t viplevel;
    static EducateStyleTemplate read(const XmlRow& row);
};

class EducateTemplateMgr {
public:
    bool LoadConfig(const std::string& file);
    const EducateTemplate* GetEducateTpl(uint16_t level) const { return levels_.find(uint8_t(level)); }
    const EducateStyleTemplate* GetEducateStyleTpl(int number) const { return styles_.find(uint8_t(number)); }
    int batchVipLevel() const { return batchVipLevel_; }

private:
    Table<EducateTemplate> levels_;
    Table<EducateStyleTemplate> styles_;
    int batchVipLevel_ = 0;
};

inline EducateTemplateMgr g_EducateTemplateMgr;

}  // namespace zav
