#pragma once
// Where the tools find the keys of a deployment. The cipher itself is the game's (Classes/Net/BlowFish.h).
#include <filesystem>

namespace tools {

// A .plist dictionary, read when a key is asked for. ZAV_DEPLOYMENT may name another file.
void useDeploymentSettings(std::filesystem::path file);

}  // namespace tools
