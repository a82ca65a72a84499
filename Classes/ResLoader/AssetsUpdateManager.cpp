// Finds nothing to update: the package is as new as it gets. The check against the manifest is not built yet.
#include "ResLoader/AssetsUpdateManager.h"

#include "engine/base/Notifications.h"

namespace zav {

AssetsUpdateManager::AssetsUpdateManager() = default;

AssetsUpdateManager* AssetsUpdateManager::getInstance()
{
    static AssetsUpdateManager manager;
    return &manager;
}

int AssetsUpdateManager::checkAutoUpdate(bool, bool reload)
{
    engine::post("assets_update_complete_hasnot_load", 0);
    if (reload) engine::post("assets_update_complete");
    return 0;
}

void AssetsUpdateManager::checkAssetsVersion() {}
void AssetsUpdateManager::protocolHandler(NetPacket&) {}
void AssetsUpdateManager::dataLoadCompletedHandler(FileType, const std::string&) {}
void AssetsUpdateManager::dataLoadErrorHandler(FileType, const std::string&, int, const std::string&) {}

}  // namespace zav
