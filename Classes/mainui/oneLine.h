#pragma once
// For what has only one line to stand in, or is told in one: each break becomes a blank.
#include <algorithm>
#include <string>

namespace zav {

inline std::string oneLine(std::string text)
{
    std::erase(text, '\r');
    std::ranges::replace(text, '\n', ' ');
    return text;
}

}  // namespace zav
