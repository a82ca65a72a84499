#include "partner/training/InheritTemplateMgr.h"

namespace zav {

bool InheritTemplateMgr::LoadConfig(const std::string& file)
{
    const auto store = [this](XmlRow root) {
        plain_.read(root.child(1), Repeated::keepsLast, &ExpInheritTemplate::levelsGained);
        full_.read(root.child(2), Repeated::keepsLast, &GoldInheritTemplate::heroLevel);
        for (XmlRow row : root.child(3)) vipLevel_ = row["viplevel"];
    };
    return readTable(file, store, "");
}

}  // namespace zav
