#include "tools/shared/Secret.h"

#define OPENSSL_SUPPRESS_DEPRECATED
#include <openssl/blowfish.h>
#include <tinyxml.h>

#include <cstring>
#include <stdexcept>

namespace tools {

std::string deploymentKey(const std::filesystem::path& settings, std::string_view name)
{
    TiXmlDocument document;
    if (!document.LoadFile(settings.string())) throw std::runtime_error(settings.string() + ": " + document.ErrorDesc());
    auto* dictionary = TiXmlHandle(&document).FirstChildElement("plist").FirstChildElement("dict").ToElement();
    for (auto* key = dictionary ? dictionary->FirstChildElement("key") : nullptr; key; key = key->NextSiblingElement("key")) {
        auto* value = key->NextSiblingElement();
        if (key->GetText() && key->GetText() == name && value && value->GetText()) return value->GetText();
    }
    throw std::runtime_error(settings.string() + ": no \"" + std::string(name) + "\"");
}

static std::string eachBlock(std::string bytes, std::string_view key, void (*step)(unsigned*, const BF_KEY*))
{
    BF_KEY schedule;
    BF_set_key(&schedule, int(key.size()), reinterpret_cast<const unsigned char*>(key.data()));
    for (size_t at = 0; at + 8 <= bytes.size(); at += 8) {
        unsigned halves[2];
        memcpy(halves, &bytes[at], 8);
        step(halves, &schedule);
        memcpy(&bytes[at], halves, 8);
    }
    return bytes;
}

std::string encipher(std::string_view text, std::string_view key)
{
    std::string padded(text);
    padded.resize((text.size() + 7) / 8 * 8);
    return eachBlock(std::move(padded), key, BF_encrypt);
}

std::string decipher(std::string_view bytes, std::string_view key)
{
    if (bytes.size() % 8) throw std::runtime_error("not enciphered: its length is no multiple of 8");
    std::string text = eachBlock(std::string(bytes), key, BF_decrypt);
    text.resize(text.find_last_not_of('\0') + 1);
    return text;
}

}  // namespace tools
