// The window in which the player picks a game server.
#include "login/servers/ServerListPanel.h"

#include "login/servers/KWLoginServerDataProxy.h"
#include "tests/login/AccountWorld.h"

namespace zav {
namespace {

using namespace engine;
using testing::ElementsAre;

class ServerList : public testing::Test, protected AccountWorld {
protected:
    ServerList()
    {
        for (const char* sheet : {"KWUIAssets", "resLanguage"}) frames().addSheet("UI/" + std::string(sheet) + ".plist");
        observe(&listener_, "ServerListPanel_itemClick", [this](const Note& note) { picked_ = *note.get<int>(); });
        userDefaults().remove("");
    }
    void open(const std::vector<ServerInfo>& servers, bool fetch = false)
    {
        store_.setServerList(servers);
        const auto panel = make<ServerListPanel>();
        panel->addSelfToParent(&client.stage());
        panel->sendGetServer(fetch);
        client.turn(0.4f);
    }
    static std::vector<ServerInfo> some(int count, int recommended = 0)
    {
        std::vector<ServerInfo> all;
        for (int id = 1; id <= count; ++id)
            all.push_back({.realmId = id, .realmName = "S" + std::to_string(id), .recommend = id == recommended});
        return all;
    }
    Point placeOf(const std::string& name) const
    {
        const Node* label = client.find(name);
        return label ? label->toWorld(label->size().center()) : Point{};
    }

    KWLoginServerDataProxy& store_ = *KWLoginServerDataProxy::getInstance();
    Owner listener_;
    int picked_ = 0;
};

TEST_F(ServerList, AsksOnceForServersWhenItHasNone)
{
    const auto asked = [this] { return world.web.requests("/login/serverinfo.php").size(); };
    open({});
    post("ServerList_Response");  // an empty list again
    wait();
    EXPECT_EQ(asked(), 1);
    EXPECT_TRUE(client.sees("月下飞樱"));
}

TEST_F(ServerList, PutsTheRecommendedServerFirstThenTheNewest)
{
    std::vector<ServerInfo> servers = some(20, 4);
    servers[6].recommend = 1;  // a second one has an ordinary place
    open(servers);
    const Point first = placeOf("S4");
    EXPECT_EQ(placeOf("S20"), first + Point(166, 0));
    EXPECT_EQ(placeOf("S19"), first + Point(0, -44));
    EXPECT_EQ(placeOf("S18"), first + Point(166, -44));
    EXPECT_FALSE(client.sees("S7"));

    client.drag({240, 100}, {240, 300});
    client.turn(2);
    EXPECT_FALSE(client.sees("S20"));
    post("ServerList_Response");  // the same again, while he looks through it
    client.tap("S1");
    EXPECT_EQ(picked_, 1);
    EXPECT_FALSE(client.sees("S1"));  // it closed
}

TEST_F(ServerList, ShowsWhatIsKnownWhenNobodyAnswers)
{
    world.web.fail("/login/serverinfo.php", sandbox::Fault::notFound);
    open(some(1), true);
    wait();
    closeMessages();
    client.tap("S1");
    EXPECT_EQ(picked_, 1);
}

TEST_F(ServerList, OffersTheAccountsLastServersAgain)
{
    AccountInfoProxy::setAccountOrUIN("ninja");
    for (int id : {2, 9, 3}) store_.saveServerIdIntoAccount("ninja", id);  // 2 drops out, 9 is closed now
    open(some(8));
    const Point recent = placeOf("S3");
    EXPECT_GT(recent.y, placeOf("S8").y + 40);
    client.tap(recent);
    EXPECT_EQ(picked_, 3);
}

TEST_F(ServerList, KeepsItsPicturesWhenAnOlderWindowGoes)
{
    const auto isThere = [] { return frames().find("KW_title_close.png").get() != nullptr; };
    Ref<Node> older = make<ServerListPanel>(), newer = make<ServerListPanel>();
    older = nullptr;
    client.turn();
    EXPECT_TRUE(isThere());
    newer = nullptr;
    client.turn();
    EXPECT_FALSE(isThere());
}

}  // namespace
}  // namespace zav
