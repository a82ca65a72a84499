#include "ResLoader/keepDownload.h"

#include "core/resources/DeploymentSettings.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/io/PropertyList.h"

namespace zav {

static constexpr const char* kSettings = "GameConfig.plist";

// A page of a public network, or nothing. Such settings would leave the game without any server, and so without the update
// that mends it; such a table would stay until a later version lists it again.
static bool isBroken(const std::string& name, const std::string& bytes)
{
    if (name.starts_with("Config/") && name.ends_with(".dat")) return bytes.empty() || bytes.size() % 8 != 0;  // enciphered
    if (name != kSettings) return false;
    const auto settings = engine::PropertyList::parse(bytes);
    return !settings || (*settings)["server"].entries().empty();
}

bool mayKeep(const std::string& name, const engine::HttpResponse& answer)
{
    const bool decidesWhatRuns = name.starts_with("scripts/") || name == kSettings;
    return !decidesWhatRuns || answer.trusted || deploymentSetting("scripts_over_http") == "true";
}

bool keepDownload(const std::string& folder, const std::string& name, const engine::HttpResponse& answer)
{
    if (!mayKeep(name, answer)) {
        engine::log("%s is not taken: it came from %s unprotected", name.c_str(), answer.url.c_str());
        return true;
    }
    if (!isBroken(name, answer.body)) return ResourceManager::createFile(folder + name, answer.body);
    engine::log("%s is not taken: what came from %s names no server", name.c_str(), answer.url.c_str());
    return false;
}

}  // namespace zav
