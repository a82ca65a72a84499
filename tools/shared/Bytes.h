#pragma once
// Whole files for the tools. Both throw std::runtime_error with the file's name.
#include <filesystem>
#include <string>
#include <string_view>

namespace tools {

std::string readBytes(const std::filesystem::path& file);
void writeBytes(const std::filesystem::path& file, std::string_view bytes);  // creates its folder

}  // namespace tools
