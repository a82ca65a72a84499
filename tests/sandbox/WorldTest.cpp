#include "sandbox/World.h"

#include "core/resources/DeploymentSettings.h"
#include "core/resources/GameConfiguration.h"
#include "engine/io/Files.h"
#include "engine/io/Http.h"
#include "tests/TestClient.h"

using namespace zav;
using engine::Http;

TEST(World, TheInvitedGameFindsItOnAnyPort)
{
    TestClient client;
    const sandbox::World world(client.folder() + "world");
    world.invite();
    client.start();
    const GameConfigurationInfo& info = GameConfiguration::getInstance()->info();
    EXPECT_EQ(info.servers.at("desktop").ip, world.web.host());
    EXPECT_EQ(info.servers.at("desktop").domain, world.web.host("localhost"));
    EXPECT_EQ(info.guideUrl, "http://" + world.web.host() + "/pages/guides.json");
    EXPECT_EQ(deploymentSetting("account_centre"), "http://" + world.web.host() + "/vokz");
    EXPECT_EQ(deploymentSetting("account_sign_prefix"), "prac");
    EXPECT_EQ(Http::fetch({.url = info.resourcePaths.at("zav_resource_android") + info.assetsVersionXml}).status, 200);
}

TEST(World, IsOpenOnceAndItsSuccessorHasItsRoles)
{
    TestClient client;
    const std::string folder = client.folder() + "world";
    auto first = std::make_unique<sandbox::World>(folder);
    const sandbox::Ports ports{first->web.port(), first->game.port()};
    EXPECT_THROW(sandbox::World(folder, ports), std::runtime_error);
    EXPECT_TRUE(ports.leadToWorld());
    first->game.withRealm([](sandbox::Realm& realm) { realm.add({.name = "小禾"}); });

    first.reset();
    EXPECT_FALSE(ports.leadToWorld());
    sandbox::World second(folder, ports);
    second.game.withRealm([](sandbox::Realm& realm) { EXPECT_TRUE(realm.isTaken("小禾", 0)); });
}

TEST(World, ServesTheFilesOfATestBeforeItsOwn)
{
    TestClient client;
    sandbox::World world(client.folder() + "world");
    const auto get = [&](const std::string& path) {
        const engine::HttpResponse got = Http::fetch({.url = "http://" + world.web.host() + path});
        return std::to_string(got.status) + (got.ok ? " " : " failed ") + got.body;
    };
    const std::string bytes("new\0art", 7);
    engine::writeFile(world.web.files() / "resources/manifest.xml", "<mine/>");
    engine::writeFile(world.web.files() / "resources/UI/a b.png", bytes);
    EXPECT_EQ(get("/resources/manifest.xml"), "200 <mine/>");
    EXPECT_EQ(get("/resources/UI/a%20b.png"), "200 " + bytes);
    for (const char* missing : {"/resources", "/resources/none.png", "/%2e%2e/accounts.json"})
        EXPECT_EQ(get(missing), "404 failed not found") << missing;

    world.web.fail("manifest", sandbox::Fault::half, 1);
    EXPECT_EQ(get("/resources/manifest.xml"), "200 failed <mi");
    EXPECT_EQ(get("/resources/manifest.xml"), "200 <mine/>");
}
