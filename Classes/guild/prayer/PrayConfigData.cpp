#include "guild/prayer/PrayConfigData.h"

namespace zav {

PrayConfigData& PrayConfigData::getInstance()
{
    static PrayConfigData instance;
    return instance;
}

bool PrayConfigData::loadConfig(const std::string& file)
{
    const auto store = [this](XmlRow root) {
        const XmlRow settings = root.child(1);
        needFamilyLevel = settings["needfamilylevel"];
        prayTimes = settings["time"];
        criticalPro = settings["criticalpro"];
        goldNeedVipLevel = settings["goldneedviplevel"];
        income_.read(root.child(2), Repeated::keepsFirst, &PrayIncome::familylevel);
        insight_.readPairs(root.child(3), Repeated::keepsFirst, "level", "esoteric");
        criticalIncome_.read(root.child(4), Repeated::keepsFirst, &PrayIncome::familylevel);
        criticalInsight_.readPairs(root.child(5), Repeated::keepsFirst, "level", "esoteric");
        prices_.readPairs(root.child(6), Repeated::keepsFirst, "time", "usegold");
    };
    return readTable(file, store, "read CONFIG_FAMILYPRAY completed...!");
}

}  // namespace zav
