#include "core/app/DeviceInfo.h"

#include "core/app/Shell.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"

namespace zav {

// Who knows them can play as this phone's guest, and logs are passed on.
static const char* hidden(const std::string& id) { return id.empty() ? "" : "***"; }

void DeviceInfo::init()
{
    device_resolution = engine::director().frameSize();
    device_model = shell().deviceModel();
    device_uuid = shell().deviceUuid();
    device_mac = shell().macAddress();
    engine::log(" device_model ： %s device_uuid %s device_mac %s", device_model.c_str(), hidden(device_uuid),
                hidden(device_mac));
}

void GameInfo::init()
{
    app_Version = shell().appVersion();
    app_build = std::to_string(shell().appBuild());
    engine::log("获取的android version ： %s  %s", app_Version.c_str(), app_build.c_str());
    app_id = shell().packageName();
}

}  // namespace zav
