#include "core/text/formatText.h"

#include <algorithm>
#include <cstdio>

namespace zav {

namespace {

constexpr int kWidest = 64, kMostDecimals = 20;

struct Placeholder {
    size_t length = 0;  // of the whole placeholder; 0 = the percent sign begins none
    bool left = false, zeros = false, plus = false;
    int width = 0, precision = -1;
    char letter = 0;
};

Placeholder readPlaceholder(std::string_view text)  // begins with the percent sign
{
    Placeholder found;
    size_t at = 1;
    auto next = [&] { return at < text.size() ? text[at] : '\0'; };
    auto number = [&](int most) {
        int value = 0;
        for (; next() >= '0' && next() <= '9'; ++at) value = std::min(most, value * 10 + (next() - '0'));
        return value;
    };
    for (; next() && std::string_view("-0+ #").find(next()) != std::string_view::npos; ++at) {
        found.left |= next() == '-';
        found.zeros |= next() == '0';
        found.plus |= next() == '+';
    }
    found.width = number(kWidest);
    if (next() == '.') {
        ++at;
        found.precision = number(1000);
    }
    while (next() && std::string_view("hlLqjzt").find(next()) != std::string_view::npos) ++at;
    found.letter = next();
    if (found.letter && std::string_view("diuoxXcspfFeEgGaA").find(found.letter) != std::string_view::npos)
        found.length = at + 1;
    return found;
}

std::string_view cut(std::string_view text, int bytes)  // between two whole characters
{
    if (bytes < 0 || size_t(bytes) >= text.size()) return text;
    size_t end = size_t(bytes);
    while (end > 0 && (uint8_t(text[end]) & 0xC0) == 0x80) --end;
    return text.substr(0, end);
}

std::string decimals(double value, const Placeholder& how)
{
    bool fixed = how.precision >= 0 || how.letter == 'f' || how.letter == 'F';
    char digits[400];
    std::snprintf(digits, sizeof digits, fixed ? "%.*f" : "%.*g",
                  how.precision < 0 ? 6 : std::min(how.precision, kMostDecimals), value);
    return digits;
}

std::string fill(std::string printed, const Placeholder& how, bool isNumber)
{
    if (isNumber && how.plus && printed[0] != '-') printed = '+' + printed;
    if (printed.size() >= size_t(how.width)) return printed;
    size_t missing = size_t(how.width) - printed.size();
    if (how.left) return printed + std::string(missing, ' ');
    if (!isNumber || !how.zeros) return std::string(missing, ' ') + printed;
    bool sign = printed[0] == '-' || printed[0] == '+';
    return printed.insert(sign, missing, '0');
}

}  // namespace

std::string formatText(std::string_view text, std::initializer_list<TextArgument> arguments)
{
    std::string result;
    auto argument = arguments.begin();
    while (true) {
        size_t percent = text.find('%');
        result += text.substr(0, percent);
        if (percent == std::string_view::npos) return result;
        text.remove_prefix(percent);

        Placeholder how = readPlaceholder(text);
        size_t length = std::max<size_t>(how.length, 1);
        if (text.starts_with("%%")) {
            result += '%';
            length = 2;
        } else if (!how.length || argument == arguments.end()) {
            result += text.substr(0, length);
        } else {
            bool asFraction = std::string_view("fFeEgGaA").find(how.letter) != std::string_view::npos;
            result += std::visit(
                [&](auto value) {
                    using T = decltype(value);
                    if constexpr (std::is_same_v<T, std::string_view>)
                        return fill(std::string(cut(value, how.precision)), how, false);
                    else if constexpr (std::is_same_v<T, double>)
                        return fill(decimals(value, how), how, true);
                    else
                        return fill(asFraction ? decimals(double(value), how) : std::to_string(value), how, true);
                },
                argument->value_);
            ++argument;
        }
        text.remove_prefix(length);
    }
}

}  // namespace zav
