#pragma once
// "Config/phalanx.dat": the levels of the formation, and when its cells open. The file knows one formation, number 1.
#include "core/config/Table.h"

namespace zav {

struct PhalanxClass {
    uint16_t phalanxlevel, playerlevel;
    int32_t initiative, experience;
    static PhalanxClass read(const XmlRow& row)
    {
        return {.phalanxlevel = row["phalanxlevel"],
                .playerlevel = row["playerlevel"],
                .initiative = row["initiative"],
                .experience = row["experience"]};
    }
};

class PhalanxTemplateMgr {
public:
    static constexpr uint8_t kOnlyPhalanx = 1;

    bool LoadConfig(const std::string& file)
    {
        return readTable(file, [this](XmlRow root) {
            levels_.read(root.child(1), Repeated::keepsFirst, &PhalanxClass::phalanxlevel);
            openingLevels_.readPairs(root.child(2), Repeated::keepsLast, "phalanxnumber", "playerlevel");
        });
    }
    const PhalanxClass* GetPhalanxClass(uint8_t id, uint16_t level) const
    {
        return id == kOnlyPhalanx ? levels_.find(level) : nullptr;
    }
    uint16_t openingLevel(int cell) const { return openingLevels_.value(uint32_t(cell + 1)); }  // the file counts from 1

private:
    Table<PhalanxClass> levels_;
    Table<uint16_t> openingLevels_;
};

inline PhalanxTemplateMgr g_PhalanxTpl;

}  // namespace zav
