#pragma once
// The number that a text begins with: "42" is 42, "12ab" is 12, "1e3" is 1000. What begins with none reads as `absent`.
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <string>

namespace engine {

inline double leadingNumber(const std::string& text, double absent = 0)
{
    char* end = nullptr;
    double value = std::strtod(text.c_str(), &end);
    return end != text.c_str() && std::isfinite(value) ? value : absent;
}

inline int64_t leadingInteger(const std::string& text, int64_t absent = 0)
{
    char* end = nullptr;
    int64_t whole = std::strtoll(text.c_str(), &end, 10);  // not through a double: ids use all 64 bits
    if (*end == '.' || *end == 'e' || *end == 'E') {
        double value = leadingNumber(text, NAN);
        return std::abs(value) < 9e18 ? int64_t(value) : absent;
    }
    return end != text.c_str() ? whole : absent;
}

}  // namespace engine
