#include "core/ui/UiHelpers.h"

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"

#include <gmock/gmock.h>

using namespace zav;

TEST(UiHelpers, NameFilesColoursAndVersions)
{
    EXPECT_EQ(getUISource("logo"), "UI/logo.png");
    EXPECT_EQ(getMapFragSource("forest", 3), "Map/forest_03.pvr.ccz");
    EXPECT_EQ(getS_srcPvrPath("hero1"), "s_src/hero1.pvr.ccz");
    EXPECT_EQ(getColorByQuality(5), (engine::Color{255, 255, 4}));
    EXPECT_EQ(getColorByQuality(6), (engine::Color{255, 72, 0}));
    EXPECT_EQ(getLabelColorByType(18), (engine::Color{253, 135, 159}));
    EXPECT_EQ(getLabelColorByType(19), engine::kWhite);
    const struct {
        const char* version;
        uint32_t packed;
    } cases[] = {{"1.2.3", 0x01020300}, {"10.257.4", 0x0a010400}, {"10.25", 0x0a000000}, {"1.23", 0}, {"", 0}};
    for (const auto& c : cases) EXPECT_EQ(packVersion(c.version), c.packed) << c.version;
}

TEST(UiHelpers, ShowTheFallbackFigureForAMissingFrame)
{
    auto figure = engine::make<engine::SpriteFrame>(nullptr, engine::Rect(), false, engine::Point(), engine::Size());
    engine::frames().add("figure.png", figure);
    engine::takeLog();
    EXPECT_EQ(getUISpriteFrame("nowhere"), figure);
    EXPECT_THAT(engine::takeLog(), testing::ElementsAre("Canot find ccspriteframe nowhere.png"));
}

TEST(UiHelpers, PutTheCountOnItsIcon)
{
    auto panel = engine::make<engine::Node>();
    auto* icon = panel->add(engine::make<engine::Node>(), {100, 60});
    icon->setSize({80, 80});
    auto inside = engine::make<engine::Node>(), beside = engine::make<engine::Node>();
    setIconFnt(icon, inside);
    setIconFntToParent(icon, beside);
    EXPECT_EQ(inside->position(), (engine::Point{40, 25}));
    EXPECT_EQ(inside->parent(), icon);
    EXPECT_EQ(beside->position(), (engine::Point{100, 55}));
    EXPECT_EQ(beside->parent(), panel.get());
}
