#pragma once
// For tests that begin in the world with the veteran. They have the words of the tour, and fail on what fails it:
//
//     using Bag = InWorld;
//     TEST_F(Bag, SellsOnceOnADoubleTap)
//     {
//         open("bag");
//         doubleTap("sell");
//         expectSent(203);
//     }
//
// A test that wants another role, and a benchmark, makes a desktop::Tour and enters by itself.
#include "desktop/tour/Tour.h"

#include <gtest/gtest.h>

struct InWorld : testing::Test, desktop::Tour {
    void SetUp() override { enterAsVeteran(); }
    void TearDown() override { finish(); }
};
