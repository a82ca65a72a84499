#include "core/resources/DeploymentSettings.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/PropertyList.h"

#include <cstdlib>
#include <filesystem>
#include <mutex>

namespace zav {

// What the game cannot do without.
static constexpr const char* kNeeded[] = {"packet_key",          "config_key",          "page_sign_word",
                                          "status_page_host",    "feedback_server",     "account_centre",
                                          "account_sign_prefix", "account_sign_suffix", "gift_sign_code"};

static std::string settingsFile()
{
#ifndef __ANDROID__
    if (const char* other = std::getenv("ZAV_DEPLOYMENT")) return std::filesystem::absolute(other);
#endif
    return "assets/deployment.plist";  // in the package, whatever the search paths say
}

namespace {
struct Settings {
    explicit Settings(const std::string& file) { read(file); }
    void read(const std::string& file)
    {
        auto found = engine::PropertyList::read(file);
        if (!found) engine::log("no deployment settings in %s", file.c_str());
        std::lock_guard guard(lock);
        values = std::move(found).value_or(engine::PropertyList());
    }
    std::mutex lock;
    engine::PropertyList values;
};
Settings& settings()
{
    static auto* all = new Settings(settingsFile());
    return *all;
}
}  // namespace

std::string deploymentSetting(std::string_view name)
{
    std::lock_guard guard(settings().lock);
    return settings().values[name].text();
}

#ifndef __ANDROID__
void useDeploymentSettings(const std::string& file) { settings().read(file); }
#endif

std::vector<std::string> missingDeploymentSettings()
{
    std::vector<std::string> missing;
    for (const char* name : kNeeded)
        if (deploymentSetting(name).empty()) missing.emplace_back(name);
    return missing;
}

}  // namespace zav
