#include "partner/skills/EsotitleTemplateMgr.h"

namespace zav {

EsoTemplate EsoTemplate::read(const XmlRow& row)
{
    return {.esolevel = row["esolevel"],
            .nexteso = row["nexteso"],
            .playerlevel = row["playerlevel"],
            .consumeexp = row["consumeexp"]};
}

EsotitleTemplate EsotitleTemplate::read(const XmlRow& row)
{
    EsotitleTemplate art{.esoid = row["esoid"],
                         .esoname = row["esoname"],
                         .esotips = row["esotips"],
                         .icon = row["icon"],
                         .requirecopyid = row["requirecopyid"],
                         .pagenum = row["pagenum"],
                         .pageorder = row["pageorder"]};
    art.levels.read(row.child(1), Repeated::keepsFirst, &EsoTemplate::esolevel);
    return art;
}

bool EsotitleTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(
        file, [this](XmlRow root) { arts_.read(root.child(1), Repeated::keepsFirst, &EsotitleTemplate::esoid); }, "");
}

}  // namespace zav
