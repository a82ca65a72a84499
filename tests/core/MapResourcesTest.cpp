// Sheets, their animations and the map's textures, with the practice world's art.
#include <filesystem>

#include "core/app/MapConfig.h"
#include "core/config/MapTables.h"
#include "core/ui/HeldSheet.h"
#include "core/ui/MapResourceManager.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/engine.h"

using namespace zav;
using engine::frames;
using engine::textures;

namespace {

class MapResourcesTest : public testing::Test {
protected:
    MapResourcesTest()
    {
        engine::files().setPlaces(std::filesystem::canonical("/proc/self/exe").parent_path() / "assets", testing::TempDir());
    }

    static void addFrames(const std::string& name, std::initializer_list<int> numbers)
    {
        auto texture = engine::make<engine::Texture>(2, 2);
        for (int i : numbers) frames().add(name + "_" + std::to_string(i) + ".png", engine::make<engine::SpriteFrame>(texture));
    }
    static bool loaded(int strip)
    {
        return bool(textures().find("Map/village_" + std::string(strip < 10 ? "0" : "") + std::to_string(strip) + ".pvr.ccz"));
    }
    const std::string hero = "s_src/hero1.pvr.ccz";
    static bool hasHero() { return bool(frames().find("hero1_run_1.png")); }
};

}  // namespace

TEST_F(MapResourcesTest, AnAnimationEndsBeforeItsFirstMissingFrame)
{
    addFrames("walk", {1, 2, 4});
    addFrames("late", {2});
    addFrames("ninja_zazenidle", {1});
    EXPECT_EQ(SpriteFrameManager::getFightFrames("walk").size(), 2u);
    EXPECT_EQ(SpriteFrameManager::getActionFramesByFrameName("ninja", 2).size(), 1u);
    EXPECT_EQ(SpriteFrameManager::getActionFrameName("ninja", 9), "ninja_proidle");

    SpriteFrameManager::addUISourceToCache("commonUI");
    engine::takeLog();
    EXPECT_THAT(SpriteFrameManager::getFightFrames("late"), testing::ElementsAre(frames().find("figure.png")));
    EXPECT_THAT(engine::takeLog(), testing::ElementsAre("无法找到序列帧 late 1"));
}

TEST_F(MapResourcesTest, AMapsStripsStayUntilItsLastUserLetsGo)
{
    MapVO map{.filetype = "village", .width = 3 * MapConfig::MAP_FRAGMENT_WIDTH, .fromx = 0};
    MapResourceManager::addRes(&map);
    MapResourceManager::addRes(&map);
    EXPECT_TRUE(loaded(1) && loaded(3));
    EXPECT_FALSE(loaded(4));
    textures().load("Map/village_12.pvr.ccz");  // by the scrolling scene
    MapResourceManager::removeRes(&map);
    EXPECT_TRUE(loaded(1));
    MapResourceManager::removeRes(&map);
    EXPECT_FALSE(loaded(1) || loaded(3) || loaded(12));
    MapResourceManager::removeRes(&map);
    MapResourceManager::addRes(nullptr);
    EXPECT_TRUE(MapResourceManager::mapResHash.empty());
}

TEST_F(MapResourcesTest, AFiguresSheetsAreCounted)
{
    using M = MapResourceManager;
    M::addModelActionResoure("hero1:missing", true);
    M::addModelActionResoure("hero1:missing", true);
    EXPECT_TRUE(hasHero() && textures().find(hero));
    M::removeModelActionResource("hero1:missing", false);
    EXPECT_TRUE(hasHero());
    M::removeModelActionResource("hero1:missing", false);
    EXPECT_FALSE(hasHero() || textures().find(hero));

    M::addModelActionResoure("hero1", true);
    M::addModelActionResoure("hero2:hero1", true);
    M::removeModelActionResource("hero2:hero1", false);
    EXPECT_TRUE(hasHero()) << "another figure uses the sheet too";
    M::removeModelActionResource("hero1", false);

    M::addModelActionResoure("hero1", false);
    M::addModelActionResoure("hero1", true);
    EXPECT_FALSE(hasHero()) << "only the first user loads";
    M::removeModelActionResourceByCounts("hero1", 0);
    EXPECT_EQ(M::modelActionResHash["hero1"], 2);
    M::removeModelActionResource("hero1", true);
    EXPECT_TRUE(M::modelActionResHash.empty());
    engine::takeLog();
    M::removeModelActionResource("hero1", false);
    EXPECT_THAT(engine::takeLog(), testing::ElementsAre("删除失败，该资源未使用过 hero1"));
}

TEST_F(MapResourcesTest, LeavingTheMapUnloadsEverything)
{
    MapVO map{.filetype = "village", .width = 100};
    MapResourceManager::addRes(&map);
    MapResourceManager::addModelActionResoure("hero1", true);
    SpriteFrameManager::addUISourceToCache("commonUI");
    const auto kept = frames().find("figure.png");
    MapResourceManager::removeAllMapRes();
    EXPECT_FALSE(loaded(1) || hasHero() || frames().find("figure.png") || textures().find("UI/commonUI.png"));
    SpriteFrameManager::addUISourceToCache("commonUI");
    EXPECT_TRUE(frames().find("figure.png")) << "it is really read again";
    EXPECT_NE(frames().find("figure.png"), kept);
    SpriteFrameManager::removeSpriteFrames("UI", "commonUI");
    EXPECT_FALSE(frames().find("figure.png"));
}

TEST_F(MapResourcesTest, AHeldSheetOutlivesTheMapAndOneThatWasThereBeforeOutlivesItsHolder)
{
    SpriteFrameManager::addUISourceToCache("commonUI");
    HeldSheet held = holdSheet("commonUI");
    MapResourceManager::removeAllMapRes();
    EXPECT_TRUE(frames().find("figure.png"));
    held = nullptr;
    EXPECT_FALSE(frames().find("figure.png") || textures().find("UI/commonUI.png"));

    frames().addSheet("UI/commonUI.plist");
    holdSheet("commonUI");
    EXPECT_TRUE(frames().find("figure.png"));
    EXPECT_TRUE(SpriteFrameManager::findFrames("nothing").empty());
}
