#include "tools/shared/Secret.h"

#include <tinyxml.h>

#include <cstdlib>
#include <stdexcept>
#include <string>

#include "core/resources/DeploymentSettings.h"

namespace tools {

static std::filesystem::path g_settings;

void useDeploymentSettings(std::filesystem::path file)
{
    const char* other = getenv("ZAV_DEPLOYMENT");
    g_settings = other ? other : file;
}

}  // namespace tools

// The game reads them from its package; the tools, which make the package, from the source.
std::string zav::deploymentSetting(std::string_view name)
{
    const std::string file = tools::g_settings.string();
    TiXmlDocument document;
    if (!document.LoadFile(file)) throw std::runtime_error(file + ": " + document.ErrorDesc());
    auto* dictionary = TiXmlHandle(&document).FirstChildElement("plist").FirstChildElement("dict").ToElement();
    for (auto* key = dictionary ? dictionary->FirstChildElement("key") : nullptr; key; key = key->NextSiblingElement("key")) {
        auto* value = key->NextSiblingElement();
        if (key->GetText() && key->GetText() == name && value && value->GetText()) return value->GetText();
    }
    throw std::runtime_error(file + ": no \"" + std::string(name) + "\"");
}
