#include "partner/training/EducateTemplateMgr.h"

namespace zav {

EducateTemplate EducateTemplate::read(const XmlRow& row)
{
    return {.level = row["level"], .maxtrain = row["maxtrain"], .trainconsume = row["trainconsume"]};
}

EducateStyleTemplate EducateStyleTemplate::read(const XmlRow& row)
{
    return {.number = row["trainserialnum"], .price = row["trainconsumenum"], .viplevel = row["viplevel"]};
}

bool EducateTemplateMgr::LoadConfig(const std::string& file)
{
    const auto store = [this](XmlRow root) {
        levels_.read(root.child(1), Repeated::keepsFirst, &EducateTemplate::level);
        styles_.read(root.child(2), Repeated::keepsFirst, &EducateStyleTemplate::number);
        batchVipLevel_ = root.child(3).child(1)["batchtrainviplevel"];
    };
    return readTable(file, store, "");
}

}  // namespace zav
