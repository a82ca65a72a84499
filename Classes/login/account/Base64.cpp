#include "login/account/Base64.h"

#include <openssl/evp.h>

namespace zav::utils {

static const unsigned char* raw(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
static unsigned char* raw(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Base64::encode(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // and a zero that the library writes
    text.resize(size_t(EVP_EncodeBlock(raw(text), raw(bytes), int(bytes.size()))));
    return text;
}

std::string Base64::decode(std::string_view text)
{
    const size_t padding = text.size() - (text.find_last_not_of('=') + 1);  // decoded as zeros
    std::string bytes(text.size() / 4 * 3, '\0');
    if (text.size() % 4 || padding > 2 || EVP_DecodeBlock(raw(bytes), raw(text), int(text.size())) < 0) return {};
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}  // namespace zav::utils
