// Gives way to the real one as soon as that is linked in; then this file goes.
#include "core/resources/DeploymentSettings.h"

namespace zav {
[[gnu::weak]] std::string deploymentSetting(std::string_view) { return {}; }
}  // namespace zav
