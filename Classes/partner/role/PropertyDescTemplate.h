#pragma once
// "Config/attrdes.dat": what each property of a partner means.
#include "Components/windows/PartnerTips.h"

namespace zav {

class PropertyDescTemplate {
public:
    bool LoadConfig(const std::string& file);
    const std::vector<ATTRDES>& rows() const { return rows_; }

private:
    std::vector<ATTRDES> rows_;
};

extern PropertyDescTemplate g_PropertyDescTpl;

}  // namespace zav
