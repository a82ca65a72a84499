#pragma once
// What the shell says of the device and of this program. Read once at launch.
#include "engine/base/Geometry.h"

#include <string>

namespace zav {

struct DeviceInfo {
    inline static int system_os = 3;                         // Android
    inline static engine::Size device_resolution{960, 640};  // pixels
    inline static std::string device_model, device_uuid, device_mac;
    static void init();
};

struct GameInfo {
    inline static const std::string app_Name = "ZaV";
    inline static std::string app_Version, app_build = "0", app_id;  // "1.0.2", "17", the package name
    static void init();
};

}  // namespace zav
