#pragma once
// Enciphers tables and scripts with a key of the deployment settings.
#include <filesystem>
#include <string>
#include <string_view>

namespace tools {

// A value of a deployment settings file (a .plist dictionary). Throws std::runtime_error when it is missing.
std::string deploymentKey(const std::filesystem::path& settings, std::string_view name);

std::string encipher(std::string_view text, std::string_view key);   // padded with zero bytes to whole blocks
std::string decipher(std::string_view bytes, std::string_view key);  // the padding cut off again

}  // namespace tools
