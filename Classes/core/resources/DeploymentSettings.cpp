#include "core/resources/DeploymentSettings.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/PropertyList.h"

#include <cstdlib>
#include <filesystem>

namespace zav {

// What the game cannot do without.
static constexpr const char* kNeeded[] = {"packet_key", "config_key", "page_sign_word", "status_page_host", "feedback_server"};

static std::string settingsFile()
{
#ifndef __ANDROID__
    if (const char* other = std::getenv("ZAV_DEPLOYMENT")) return std::filesystem::absolute(other);
#endif
    return "assets/deployment.plist";  // in the package, whatever the search paths say
}

static const engine::PropertyList& settings()
{
    static const auto read = [] {
        auto list = engine::PropertyList::read(settingsFile());
        if (!list) engine::log("no deployment settings in %s", settingsFile().c_str());
        return list.value_or(engine::PropertyList());
    }();
    return read;
}

std::string deploymentSetting(std::string_view name) { return settings()[name].text(); }

std::vector<std::string> missingDeploymentSettings()
{
    std::vector<std::string> missing;
    for (const char* name : kNeeded)
        if (deploymentSetting(name).empty()) missing.emplace_back(name);
    return missing;
}

}  // namespace zav
