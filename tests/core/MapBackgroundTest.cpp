#include "core/ui/MapBackground.h"

#include "core/app/MapConfig.h"
#include "tests/TestClient.h"

#include <gmock/gmock.h>

using namespace zav;
using testing::ElementsAre;

TEST(MapBackground, CoversTheWindowWithStrips)
{
    TestClient client;
    MapConfig::fitScreen({960, 640});
    MapConfig::initConfig({480, 320}, "");
    MapVO map{.filetype = "village", .olfiletype = "mist", .width = 300, .fromx = 130};
    EXPECT_THAT(getMapResArray(&map), ElementsAre("Map/village_01.pvr.ccz", "Map/village_02.pvr.ccz", "Map/village_03.pvr.ccz",
                                                  "Map/village_04.pvr.ccz", "Map/mist.pvr.ccz"));

    auto* ground = client.stage().add(engine::make<engine::Node>(), {-200, 0});
    setBgMaplayer(&map, ground, -200);
    ASSERT_EQ(ground->children().size(), size_t(MapConfig::MAP_FRAGMENT_NUM));
    const auto& first = dynamic_cast<MapImage&>(*ground->children()[0]);
    EXPECT_EQ(first.index, 2);
    EXPECT_EQ(first.file(), "Map/village_02.pvr.ccz");
    EXPECT_EQ(first.position(), (engine::Point{128 - 130, 0}));
    EXPECT_FLOAT_EQ(first.bounds().size.height, 320);
    EXPECT_EQ(ground->children()[1]->position().x, 256 - 130);
}

TEST(MapBackground, EndsWithItsLastStripOnEveryScreen)
{
    for (float height = 320; height <= 768; ++height) {
        MapConfig::fitScreen({height * 1.5f, height});
        for (size_t strips = 4; strips <= 40; ++strips) {
            const auto stripsAt = [](size_t artWidth) {
                const MapVO map{.width = float(artWidth) * MapConfig::MAP_WIDTH_SCALE};
                return getMapStrips(&map).size();
            };
            ASSERT_EQ(stripsAt(128 * strips), strips) << height;
            ASSERT_EQ(stripsAt(128 * strips + 1), strips + 1) << height;
        }
    }
}
