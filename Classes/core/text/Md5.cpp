#include "core/text/Md5.h"

#include <openssl/evp.h>

namespace zav::utils {

std::string md5(std::string_view text)
{
    constexpr char kDigits[] = "0123456789abcdef";
    unsigned char digest[16];
    EVP_Digest(text.data(), text.size(), digest, nullptr, EVP_md5(), nullptr);
    std::string hex;
    for (unsigned char byte : digest) hex += {kDigits[byte >> 4], kDigits[byte & 15]};
    return hex;
}

}  // namespace zav::utils
