#include "activity/helper/HelperConfig.h"

namespace zav {

HelperConfig g_HelperConfig;

stHelperInfo stHelperInfo::read(const XmlRow& row)
{
    return {.id = row["id"],
            .type = row["typeid"],
            .parameter = row["Parameter"],
            .name = row["name"],
            .icon = row["icon"],
            .iconname = row["iconname"],
            .desc = row["desc"],
            .tips = row["tips"]};
}

bool HelperConfig::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        world.read(root.child(1), Repeated::keepsFirst, &stHelperInfo::id);
        guild.read(root.child(2), Repeated::keepsFirst, &stHelperInfo::id);
        promotion.read(root.child(3), Repeated::keepsFirst, &stHelperInfo::id);
    });
}

}  // namespace zav
