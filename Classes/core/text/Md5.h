#pragma once
// Signs what is sent to the operator's web services.
#include <string>
#include <string_view>

namespace zav::utils {

std::string md5(std::string_view text);  // 32 lower-case hexadecimal digits

}  // namespace zav::utils
