#pragma once
// Fills the placeholders of a text that comes from a table, which an update can replace. The text is never trusted: each
// placeholder ("%d", "%s", "%4.2f", "%llu") prints its argument whatever its letter says, width and precision are kept within
// reason, and one without an argument is copied as it stands. "%%" is a percent sign.
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

namespace zav {

class TextArgument {
public:
    template <std::signed_integral T>
    TextArgument(T value) : value_(int64_t(value))
    {
    }
    template <std::unsigned_integral T>
    TextArgument(T value) : value_(uint64_t(value))
    {
    }
    TextArgument(double value) : value_(value) {}
    TextArgument(std::string_view value) : value_(value) {}  // only looked at: the text lives as long as the call
    TextArgument(const std::string& value) : value_(std::string_view(value)) {}
    TextArgument(const char* value) : value_(std::string_view(value ? value : "")) {}

private:
    friend std::string formatText(std::string_view, std::initializer_list<TextArgument>);
    std::variant<int64_t, uint64_t, double, std::string_view> value_;
};

std::string formatText(std::string_view text, std::initializer_list<TextArgument> arguments);
template <class... Args>
std::string formatText(std::string_view text, const Args&... arguments)
{
    return formatText(text, {TextArgument(arguments)...});
}

}  // namespace zav
