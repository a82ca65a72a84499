#include "core/data/Deadline.h"

#include <gtest/gtest.h>

using namespace zav;

TEST(AskingAtEnd, AsksOnceMoreWhenNothingHasChangedYet)
{
    AskingAtEnd end;
    EXPECT_FALSE(end.endAsking(true));  // nobody has asked
    for (int countdown = 0; countdown < 2; ++countdown) {
        EXPECT_TRUE(end.beginAsking());
        EXPECT_TRUE(end.endAsking(true));
        EXPECT_TRUE(end.beginAsking());
        EXPECT_FALSE(end.endAsking(true));  // it stands
        EXPECT_FALSE(end.beginAsking());
        EXPECT_FALSE(end.endAsking(false));  // a new countdown
    }
}
