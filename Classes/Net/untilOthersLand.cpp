// Gives way to the real ones as soon as those are linked in; then this file goes.
#include "core/data/PlayerDataProxy.h"
#include "core/resources/DeploymentSettings.h"

namespace zav {
[[gnu::weak]] std::string deploymentSetting(std::string_view) { return {}; }
[[gnu::weak]] PlayerVO::PlayerVO() {}
[[gnu::weak]] void PlayerDataProxy::changeBuyTiliNum(uint16_t) {}
}  // namespace zav
