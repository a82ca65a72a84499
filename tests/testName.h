#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <string>

// Names a test after its parameter, as far as the name of a test allows.
inline std::string testName(const testing::TestParamInfo<std::string>& info)
{
    std::string name = info.param;
    std::ranges::replace_if(
        name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
    return name;
}
