// The tables of an activity join the live ones, and leave nothing when one of them is missing.
#include "ResLoader/AssetsUpdateManager.h"
#include "ResLoader/DynResource.h"
#include "core/config/MapModelLocator.h"
#include "tests/LoopbackServer.h"
#include "tests/core/config/TableFiles.h"

#include <gmock/gmock.h>

using namespace zav;

namespace {

struct ActivityTables : testing::Test {
    ActivityTables()
    {
        files.write("Config/npc.dat", "<npc><a><n id='1' name='old'/><n id='2' name='stays'/></a><b/></npc>");
        files.write(
            "Config/activity_npc.dat",
            "<npc><a><n id='1' name='guest'/></a><b><p npcid='1' mapid='5'/><p npcid='1' mapid='6' mapgroup='1'/></b></npc>");
        files.write("Config/activity_item.dat", "<item><a/></item>");
        files.write("Config/activity_shop.dat", "<shop><a/></shop>");
        MapModelLocator::loadNpcConfig();
    }
    ~ActivityTables() override { useFeatures(usual); }

    static std::string npc(uint32_t id) { return MapModelLocator::GetNpcCfgByID(id)->name; }

    const TableFiles files;
    const std::vector<const Feature*> usual = features();
    DynResource activity;
};

}  // namespace

TEST_F(ActivityTables, JoinTheLiveOnesWhileTheyMay)
{
    EXPECT_TRUE(activity.syncLoadResource());
    EXPECT_EQ(npc(1), "old");
    activity.isMerging = true;
    EXPECT_TRUE(activity.syncLoadResource());
    EXPECT_EQ(npc(1) + npc(2), "gueststays");
    EXPECT_EQ(MapModelLocator::getTaskFindsByMapId(5).size(), 1);
    EXPECT_EQ(MapModelLocator::getTaskFindsByMapId(6).size(), 0);

    MapModelLocator::loadNpcConfig();  // another update
    EXPECT_EQ(npc(1), "old");
    activity.merge();
    EXPECT_EQ(npc(1), "guest");
}

TEST_F(ActivityTables, AreReadBesideTheGameUntilItWorked)
{
    activity.isMerging = true;
    const Feature broken{.name = "shop", .activityTables = {{"", [](auto&) { return std::function<void()>(); }}}};
    std::vector<const Feature*> all = usual;
    all.push_back(&broken);
    useFeatures(all);
    EXPECT_TRUE(activity.loadResource());
    EXPECT_FALSE(activity.loadResource());
    EXPECT_TRUE(turnUntil([&] { return activity.getStatus() == DynResource::kIdle; }));
    EXPECT_EQ(npc(1), "old");

    useFeatures(usual);
    bool isTold = false;  // to a shop that shows the former wares
    engine::observe(&activity, kActivityChanged, [&] { isTold = true; });
    EXPECT_TRUE(activity.loadResource());
    activity.stop();
    EXPECT_EQ(npc(1), "old") << "only the main thread touches the live tables";
    EXPECT_TRUE(turnUntil([&] { return activity.getStatus() == DynResource::kLoaded; }));
    EXPECT_EQ(npc(1), "guest");
    EXPECT_TRUE(isTold);
    EXPECT_FALSE(activity.loadResource());
}
