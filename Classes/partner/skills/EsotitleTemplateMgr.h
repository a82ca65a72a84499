#pragma once
// "Config/esoteric.dat": the esoteric arts and their levels. What a step costs stands on the level that it reaches.
#include "core/config/Table.h"

namespace zav {

struct EsoTemplate {  // one level of an art
    static constexpr int32_t kHighest = -1;

    uint8_t esolevel;
    int32_t nexteso;  // the level that follows, or kHighest
    uint8_t playerlevel;
    int32_t consumeexp;  // sophistication
    static EsoTemplate read(const XmlRow& row);
};

struct EsotitleTemplate {
    uint8_t esoid;
    std::string esoname, esotips, icon;
    uint32_t requirecopyid;      // the copy that opens it when it is cleared
    uint8_t pagenum, pageorder;  // only sort the arts: the window leaves no gaps
    Table<EsoTemplate> levels = {};

    const EsoTemplate* GetEsoTpl(int32_t level) const { return levels.find(uint8_t(level)); }
    static EsotitleTemplate read(const XmlRow& row);
};

class EsotitleTemplateMgr {
public:
    bool LoadConfig(const std::string& file);
    const EsotitleTemplate* GetEsoTitleTpl(uint8_t id) const { return arts_.find(id); }
    std::vector<const EsotitleTemplate*> GetEsotitleTplByQuestID(uint32_t copyId) const
    {
        return arts_.select([=](const EsotitleTemplate& art) { return art.requirecopyid == copyId; });
    }

private:
    Table<EsotitleTemplate> arts_;
};

inline EsotitleTemplateMgr g_EsotitleTemplateMgr;

}  // namespace zav
