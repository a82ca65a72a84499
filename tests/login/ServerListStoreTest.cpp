// Game servers, an account's last ones, and the tables of role creation.
#include "core/config/TableFiles.h"
#include "engine/io/UserDefaults.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "tests/core/config/TableFiles.h"

using namespace zav;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ServerListStore : testing::Test {
    TableFiles files;
    KWLoginServerDataProxy& store = *KWLoginServerDataProxy::getInstance();
};

TEST_F(ServerListStore, KnowsTheServersByTheirNumbers)
{
    store.setServerList({{.realmId = 7, .recommend = 1},
                         {.realmId = 3, .realmName = "旧"},
                         {.realmId = 5, .recommend = 1},
                         {.realmId = 3, .realmName = "新"}});
    EXPECT_EQ(store.getServerList().size(), 3u);
    EXPECT_EQ(store.getServerList().front().realmName, "新");
    EXPECT_EQ(store.getRecommandServerInfo()->realmId, 5);
    EXPECT_EQ(store.getLatestServerInfo()->realmId, 7);
    EXPECT_EQ(store.getServerInfoById(4), nullptr);
    store.setServerList({});
    EXPECT_EQ(store.getLatestServerInfo(), nullptr);
    EXPECT_EQ(store.getRecommandServerInfo(), nullptr);
}

TEST_F(ServerListStore, RemembersTheLastTwoServersOfAnAccount)
{
    EXPECT_THAT(store.getRecentlyServerListByAccount("小禾"), IsEmpty());
    for (int id : {1, 2, 3}) store.saveServerIdIntoAccount("小禾", id);
    EXPECT_THAT(store.getRecentlyServerListByAccount("小禾"), ElementsAre(2, 3));
    store.saveServerIdIntoAccount("小禾", 2);
    EXPECT_THAT(store.getRecentlyServerListByAccount("小禾"), ElementsAre(3, 2));
    EXPECT_EQ(engine::userDefaults().text("小禾"), "&3&2");
    EXPECT_THAT(store.getRecentlyServerListByAccount("阿风"), IsEmpty());
}

TEST_F(ServerListStore, ReadsRolesAndNamesWhenTheyAreFirstNeeded)
{
    EXPECT_EQ(store.getRandomSurName(), "");  // nothing was read yet
    files.write("Config/login.dat", R"(<c><a/><b/><roles>
        <r id="9" class="3" gender="1" partnerid="6" classdes="影" traitdes="快" resourceid="head" focusresourceid="body"/>
        </roles></c>)");
    files.write("Config/name.dat", R"(<c><s><n id="1" name="风"/></s><m><n id="2" name="朔"/></m><f/></c>)");
    ASSERT_TRUE(store.getLoginInfo(6));
    EXPECT_EQ(store.getLoginInfo(6)->roleClass, 3);
    EXPECT_EQ(store.getLoginInfo(6)->focusResourceId, "body");
    EXPECT_EQ(store.getLoginInfo(9), nullptr);
    EXPECT_EQ(store.getRandomSurName(), "风");
    EXPECT_EQ(store.getRandomMaleName(), "");  // its ids do not begin at 1
    EXPECT_EQ(store.getRandomFemaleName(), "");

    files.write("Config/loading_config.dat",
                R"(<c><l version="ios" loading_music="a"/><l version="android" loading_music="b"/></c>)");
    reloadTables({"Config/loading_config.dat"});
    EXPECT_EQ(store.getLoadingMusic(), "b");
}

}  // namespace
