#pragma once
// The one way by which files of the resource servers reach the disk.
#include "engine/io/Http.h"

namespace zav {

// Scripts, which is every ".dat" outside "Config", and "GameConfig.plist", which names the servers, are taken only over
// verified https or from this machine, unless the deployment setting "scripts_over_http" is "true".
bool mayKeep(const std::string& name, const engine::HttpResponse& answer);

// Writes the file below `folder`, which ends with a slash; its name must have passed writablePath(). False when it cannot be
// written, and when it is empty or plainly not what its name says. One that may not be kept is logged and counts as settled: to
// fetch it again would change nothing.
bool keepDownload(const std::string& folder, const std::string& name, const engine::HttpResponse& answer);

}  // namespace zav
