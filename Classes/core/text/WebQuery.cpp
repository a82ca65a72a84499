#include "core/text/WebQuery.h"

#include <algorithm>

namespace zav {

namespace {

bool isPlain(char c)
{
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
           std::string_view("@.-_:/,").find(c) != std::string_view::npos;
}

bool isHarmless(char c) { return c > ' ' && c < 0x7f && c != '&' && c != '#'; }

}  // namespace

WebQuery& WebQuery::append(std::string_view name, std::string_view value, bool (*stays)(char))
{
    constexpr char kDigits[] = "0123456789ABCDEF";
    text_.append(separator_).append(name) += '=';
    for (char c : value)
        if (stays(c))
            text_ += c;
        else
            text_ += {'%', kDigits[uint8_t(c) >> 4], kDigits[uint8_t(c) & 15]};
    separator_ = "&";
    return *this;
}

WebQuery& WebQuery::add(std::string_view name, std::string_view value) { return append(name, value, isPlain); }
WebQuery& WebQuery::addIssued(std::string_view name, std::string_view value) { return append(name, value, isHarmless); }

WebQuery& WebQuery::addAsForm(std::string_view name, std::string_view value)
{
    const auto before = std::ssize(text_);
    append(name, value, [](char c) { return c == ' ' || isPlain(c); });
    std::replace(text_.begin() + before, text_.end(), ' ', '+');
    return *this;
}

}  // namespace zav
