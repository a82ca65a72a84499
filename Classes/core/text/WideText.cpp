#include "core/text/WideText.h"

#include <algorithm>
#include <cstdint>
#include <string_view>

namespace zav {

static_assert(sizeof(wchar_t) == 4);

std::string WStrToUTF8(const std::wstring& text)
{
    std::string bytes;
    for (wchar_t wide : text) {
        const auto c = uint32_t(wide);
        const auto next = [&](int shift) { bytes += char(0x80 | (c >> shift & 0x3F)); };
        if (c < 0x80) {
            bytes += char(c);
        } else if (c <= 0x7FF) {
            bytes += char(0xC0 | c >> 6);
            next(0);
        } else if (c <= 0xFFFF) {
            bytes += char(0xE0 | c >> 12);
            next(6), next(0);
        } else if (c <= 0x10FFFF) {
            bytes += char(0xF0 | c >> 18);
            next(12), next(6), next(0);
        } else {
            bytes += '?';
        }
    }
    return bytes;
}

std::wstring Str2WStr(const std::string& text)
{
    std::wstring wide;
    for (size_t i = 0; i < text.size();) {
        const auto first = uint8_t(text[i++]);
        const int more = first < 0x80 ? 0 : first >> 5 == 6 ? 1 : first >> 4 == 14 ? 2 : first >> 3 == 30 ? 3 : -1;
        if (more < 0 || i + size_t(more) > text.size()) {
            wide += L'?';
            continue;
        }
        uint32_t c = more == 0 ? first : first & (0x3F >> more);
        for (int n = 0; n < more; ++n) c = c << 6 | (uint8_t(text[i++]) & 0x3F);
        wide += wchar_t(c);
    }
    return wide;
}

int HasEnglishChar(const std::string& text, int limit)
{
    constexpr std::string_view kSymbols = "!#$%&'()*+,-./:;<=>?@[]^_{}";
    const auto isEnglish = [=](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || kSymbols.find(c) != kSymbols.npos;
    };
    const size_t examined = limit < 0 ? 0 : std::min(text.size(), size_t(limit) + 1);
    return int(std::count_if(text.begin(), text.begin() + long(examined), isEnglish));
}

}  // namespace zav
