#include "login/account/Base64.h"

#include <gtest/gtest.h>

using zav::utils::Base64;

TEST(Base64, GoesThereAndBack)
{
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"忍", "5b+N"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Base64::encode(bytes), text);
        EXPECT_EQ(Base64::decode(text), bytes);
    }
    for (const char* damaged : {"Zg=", "Z*==", "===="}) EXPECT_EQ(Base64::decode(damaged), "") << damaged;
}
