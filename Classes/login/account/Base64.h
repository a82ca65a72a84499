#pragma once
// Bytes as letters, in the standard alphabet, padded with "=".
#include <string>
#include <string_view>

namespace zav::utils {

struct Base64 {
    static std::string encode(std::string_view bytes);
    static std::string decode(std::string_view text);  // "" when it is no Base64
};

}  // namespace zav::utils
