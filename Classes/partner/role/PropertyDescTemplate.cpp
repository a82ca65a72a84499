#include "partner/role/PropertyDescTemplate.h"

#include "core/config/Table.h"

namespace zav {

PropertyDescTemplate g_PropertyDescTpl;

// The file writes a line break as a backslash and an n.
static std::string withLineBreaks(std::string text)
{
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos;) text.replace(at, 2, 1, '\n');
    return text;
}

bool PropertyDescTemplate::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        rows_.clear();
        for (XmlRow row : root) rows_.push_back({.desc = withLineBreaks(row["desc"]), .attrname = row["attrname"]});
    });
}

}  // namespace zav
