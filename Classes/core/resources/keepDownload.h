#pragma once
// The one way by which files of the resource servers reach the disk.
#include "engine/io/Http.h"

namespace zav {

// Scripts, which is every ".dat" outside "Config", and "GameConfig.plist", which names the servers, are taken only over
// verified https or from this machine, unless the deployment setting "scripts_over_http" is "true".
bool mayKeep(const std::string& name, const engine::HttpResponse& answer);

enum class Kept {
    settled,  // it is here; or it is logged and left out, because to fetch it again would change nothing: one that may not be
              // kept, and a word list without a word
    broken,   // empty, or plainly not what its name says
    noRoom,   // the disk does not take it
};

// Writes the file below `folder`, which ends with a slash; its name must have passed writablePath().
Kept keepDownload(const std::string& folder, const std::string& name, const engine::HttpResponse& answer);

}  // namespace zav
