#include "core/data/Deadline.h"

#include <gtest/gtest.h>

using namespace zav;

TEST(AskingAtEnd, AsksOnceMoreWhenNothingHasChangedYet)
{
    AskingAtEnd end;
    EXPECT_FALSE(end.isTooEarly(true));  // nobody has asked
    for (int countdown = 0; countdown < 2; ++countdown) {
        EXPECT_TRUE(end.mayAsk());
        EXPECT_TRUE(end.isTooEarly(true));
        EXPECT_TRUE(end.mayAsk());
        EXPECT_FALSE(end.isTooEarly(true));  // it stands
        EXPECT_FALSE(end.mayAsk());
        EXPECT_FALSE(end.isTooEarly(false));  // a new countdown
    }
}
