#include "ResLoader/keepDownload.h"

#include "core/resources/DeploymentSettings.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Log.h"

namespace zav {

bool mayKeep(const std::string& name, const engine::HttpResponse& answer)
{
    const bool decidesWhatRuns = name.starts_with("scripts/") || name == "GameConfig.plist";
    return !decidesWhatRuns || answer.trusted || deploymentSetting("scripts_over_http") == "true";
}

bool keepDownload(const std::string& folder, const std::string& name, const engine::HttpResponse& answer)
{
    if (mayKeep(name, answer)) return ResourceManager::createFile(folder + name, answer.body);
    engine::log("%s is not taken: it came from %s unprotected", name.c_str(), answer.url.c_str());
    return true;
}

}  // namespace zav
