#include "core/app/MapConfig.h"

#include <gtest/gtest.h>

using namespace zav;

TEST(MapConfig, FitsEveryScreen)
{
    const struct {
        engine::Size frame, design;
        float scale, cellWidth;
        int artHeight;
    } cases[] = {
        {{800, 480}, {533.333f, 320}, 320 / 345.f, 33.0203f, 356},   // small: scaled up to a height of 320
        {{1280, 720}, {568.889f, 320}, 320 / 345.f, 33.0203f, 356},  // exactly 720 high
        {{1024, 600}, {546.133f, 320}, 320 / 345.f, 33.0203f, 356},  // a small tablet
        {{800, 600}, {480, 360}, 360 / 345.f, 37.1478f, 400},        // a narrow one: as wide as 480
        {{1920, 1080}, {568.889f, 320}, 1, 35.6f, 384},              // wide
        {{1024, 768}, {480, 360}, 0.978261f, 34.8261f, 375},         // a tablet: as wide as 480
        {{2048, 1536}, {480, 360}, 0.9375f, 33.375f, 360},           // the same with more pixels: the map fills the screen
        {{2176, 1812}, {480, 360}, 0.9375f, 33.375f, 360},           // an unfolded phone: bars above and below
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.frame.width);
        const engine::Size design = MapConfig::fitScreen(c.frame);
        EXPECT_NEAR(design.width, c.design.width, 0.01);
        EXPECT_NEAR(design.height, c.design.height, 0.01);
        EXPECT_FLOAT_EQ(MapConfig::MAP_SCALE, c.scale);
        EXPECT_NEAR(MapConfig::MAP_GRID_SIZE_WIDTH, c.cellWidth, 0.001);
        EXPECT_EQ(MapConfig::MAP_ASSET_HEIGHT, c.artHeight);
        EXPECT_FLOAT_EQ(MapConfig::MAP_GRID_SIZE_HEIGHT, design.height / 10);
    }
    MapConfig::fitScreen({1920, 1080});
    MapConfig::initConfig({568.889f, 320}, "Pixel");
    EXPECT_EQ(MapConfig::MAP_FRAGMENT_NUM, 7);
    EXPECT_EQ(ROLE_SPEED, 6);
}
