#pragma once
// What a resource update has to do: the server's manifest, compared with the version on the device.
#include <optional>
#include <string>
#include <vector>

namespace zav {

// "1_5" is major and minor; what has no "_" has no value and compares with nothing.
std::optional<double> versionValue(const std::string& version);

struct UpdatePlan {
    std::string version;  // after the update; "" when there is nothing to do
    std::vector<std::string> changed, withdrawn;

    static UpdatePlan read(const std::string& manifest, const std::string& present);
};

}  // namespace zav
