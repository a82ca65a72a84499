#include "guild/FamilyConfigData.h"

namespace zav {

FamilyLevelInfo FamilyLevelInfo::read(const XmlRow& row)
{
    return {.familyLevel = row["familylevel"],
            .needFamilyMoney = row["needfamilymoney"],
            .familyNumbers = row["familynumbers"],
            .elderNumbers = row["eldernumbers"],
            .describe = row["describe"]};
}

FamilyConfigData& FamilyConfigData::getInstance()
{
    static FamilyConfigData instance;
    return instance;
}

bool FamilyConfigData::loadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        const XmlRow settings = root.child(1);
        joinFamilyNeedLevel = settings["joinfamilyneedlevel"];
        createFamilyNeedLevel = settings["createfamilyneedlevel"];
        createUseGold = settings["createusegold"];
        createUseMoney = settings["createusemoney"];
        offlineTime = settings["offline_time"];
        levels_.read(root.child(2), Repeated::keepsLast, &FamilyLevelInfo::familyLevel);
        patterns_.read(root.child(3));
        backgrounds_.read(root.child(4));
    });
}

FamilyIconInfo FamilyConfigData::getFamilyIconByIdAndType(int id, BadgePart type) const
{
    for (const FamilyIconInfo& icon : icons(type))
        if (icon.id == id) return icon;
    return {};
}

}  // namespace zav
