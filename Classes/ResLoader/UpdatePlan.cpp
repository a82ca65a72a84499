#include "ResLoader/UpdatePlan.h"

#include "core/config/Xml.h"
#include "core/config/XmlDocument.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/writablePath.h"
#include "engine/base/Log.h"
#include "engine/io/leadingNumber.h"

#include <map>

namespace zav {

std::optional<double> versionValue(const std::string& version)
{
    const size_t bar = version.find('_');
    if (bar == version.npos) return std::nullopt;
    return engine::leadingNumber(version) * 1000 + engine::leadingNumber(version.substr(bar + 1)) / 1000;
}

namespace {

enum class Kind { other, update, withdrawn };  // other: needed only when the device has no such file

Kind kindOf(const std::string& type)
{
    return type == "update" ? Kind::update : type == "delete" ? Kind::withdrawn : Kind::other;
}

// The files of all versions after the present one. An update wins over whatever else was said of the file.
std::map<std::string, Kind> filesBetween(double present, double newest, XmlRow firstVersion)
{
    std::map<std::string, Kind> files;
    for (XmlRow version = firstVersion; version; version = version.next()) {
        const auto value = versionValue(version["version"]);
        if (!value || *value <= present || *value > newest) continue;
        for (XmlRow file : version) {
            const Kind kind = kindOf(file["type"]);
            const auto [at, isNew] = files.emplace(file["file"], kind);
            if (!isNew && kind == Kind::update) at->second = kind;
        }
    }
    return files;
}

}  // namespace

UpdatePlan UpdatePlan::read(const std::string& manifest, const std::string& present)
{
    tarnwickNS::TiXmlDocument document;
    if (!document.parseString(manifest)) {
        engine::log("无法解析");
        return {};
    }
    const XmlRow first = XmlRow(document.RootElement()).child(1);
    const std::string newest = first["max_version"];
    const auto from = versionValue(present), to = versionValue(newest);
    if (newest == present || !from || !to || *from > *to) return {};

    UpdatePlan plan{.version = newest};
    for (const auto& [name, kind] : filesBetween(*from, *to, first.next())) {
        if (!writablePath(name)) continue;
        if (kind == Kind::withdrawn)
            plan.withdrawn.push_back(name);
        else if (kind == Kind::update || ResourceManager::getFilePosInAppKit(name) != 0)
            plan.changed.push_back(name);
    }
    return plan;
}

}  // namespace zav
