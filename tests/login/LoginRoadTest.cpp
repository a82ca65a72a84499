// The whole road from the start page to a role, against the practice world: each failure leaves the player with a message and
// able to go on, and what is answered too late changes nothing.
#include "Net/Socket.h"
#include "core/app/DeviceInfo.h"
#include "core/config/ConfigData.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "login/AccountScene.h"
#include "login/account/KWAccountServerManager.h"
#include "login/roles/GameSelectRole.h"
#include "login/roles/KWCreateRolePanel.h"
#include "login/servers/ServerListPanel.h"
#include "login/startpage/KWIndexPage.h"
#include "map/scene/MapScene.h"
#include "tests/login/AccountWorld.h"

using namespace zav;
using sandbox::Fault;
using testing::ElementsAre;

namespace {

struct LoginRoad : testing::Test, AccountWorld {
    LoginRoad()
    {
        gbFrameInited = true;
        ConfigData::loadPartner();
        MapTables::loadMapConfig();
        AccountInfoProxy::setCharacterId("");
        AccountInfoProxy::clearRolesInfo();
        AccountInfoProxy::setAreaId("2");
        road.enterToKWIndexPage();
        road.getServiceList();
        wait();
    }
    ~LoginRoad() override { road.leaveGameServer(); }

    template <class View>
    static bool shows()
    {
        return engine::findNode(engine::director().scene(), [](engine::Node& n) { return dynamic_cast<View*>(&n); }) != nullptr;
    }
    template <class View>
    void waitForView()
    {
        client.waitUntil(typeid(View).name(), shows<View>);
    }
    bool told(int textId) { return client.sees(text(textId)); }
    void waitUntilTold(const std::string& message) { client.waitFor(message); }

    void enterAsGuest()
    {
        PlatformManager::quickGame();
        waitForView<KWCreateRolePanel>();
    }
    uint64_t createRole(const std::string& name, int figure = 3)
    {
        const size_t before = AccountInfoProxy::getRolesList().size();
        LoginController::cmdCreateRole(name, figure);
        client.waitUntil("the new role", [&] { return AccountInfoProxy::getRolesList().size() > before; });
        return AccountInfoProxy::getRolesList().back().id;
    }
    void waitForReply()
    {
        client.waitUntil("the reply", [] { return !LoginController::isSendProtocol; });
    }

    KWAccountServerManager& road = *KWAccountServerManager::getInstance();
    KWLoginServerDataProxy& servers = *KWLoginServerDataProxy::getInstance();
};

TEST_F(LoginRoad, LeadsAGuestToHisFirstRole)
{
    EXPECT_TRUE(shows<KWIndexPage>());
    enterAsGuest();
    EXPECT_FALSE(shows<KWIndexPage>());
    EXPECT_EQ(GameData::sharedGameData().areaId, 2u);
    EXPECT_THAT(servers.getRecentlyServerListByAccount(AccountInfoProxy::getAccountOrUIN()), ElementsAre(2));

    LoginController::cmdCreateRole("小禾", 4);
    LoginController::cmdCreateRole("阿风", 1);  // one at a time
    waitForView<GameSelectRole>();
    ASSERT_EQ(AccountInfoProxy::getRolesList().size(), 1u);
    const ProtocolRoleInfo role = AccountInfoProxy::getRolesList()[0];
    EXPECT_EQ(role.name, "小禾");
    EXPECT_EQ(role.roleClass, 3);  // by the table

    LoginController::cmdSelectRole(role.id);
    waitForView<MapScene>();
    const PlayerVO& hero = PlayerDataProxy::getPlayer();
    EXPECT_EQ(hero.id, std::to_string(role.id));
    EXPECT_EQ(hero.modelId, 4u);
    EXPECT_EQ(hero.posY, 3);
    EXPECT_EQ(hero.phyPower, 200);
    EXPECT_TRUE(PlayerDataProxy::isModuleOpen(45));
    EXPECT_EQ(hero.fightSpeed, 1);  // the last field
    EXPECT_EQ(AccountInfoProxy::getLastLoginAreaId(), "2");
    EXPECT_THAT(world.game.takeComplaints(), testing::IsEmpty());
}

TEST_F(LoginRoad, TellsWhyARoleIsRefusedAndGoesOn)
{
    enterAsGuest();
    const uint64_t first = createRole("小禾"), second = createRole("阿风");
    const auto refused = [&](int why, auto send) {
        send();
        waitUntilTold(Util::errorCodeShow(uint16_t(why)));
        EXPECT_FALSE(LoginController::isSendProtocol);
        client.turn(4);
    };
    refused(10, [] { LoginController::cmdCreateRole("小禾", 1); });
    refused(10, [&] { LoginController::cmdChangeRoleName(second, "小禾"); });
    refused(11, [] { LoginController::cmdSelectRole(1); });
    refused(11, [] { LoginController::cmdDeleteRole(1); });
    createRole("静水");
    refused(20, [] { LoginController::cmdCreateRole("桃", 1); });
    EXPECT_EQ(AccountInfoProxy::getRoleById(second)->name, "阿风");

    GameData::dispose();  // as when a world was left meanwhile
    world.game.takeRequests();
    AccountInfoProxy::getRoleById(second)->mustRename = 1;
    LoginController::cmdChangeRoleName(second, "清风");
    waitForReply();
    EXPECT_EQ(world.game.takeRequests().at(0)->headerWord(), 2u);
    EXPECT_EQ(AccountInfoProxy::getRoleById(second)->name, "清风");
    EXPECT_EQ(AccountInfoProxy::getRoleById(second)->mustRename, 0);
    LoginController::cmdDeleteRole(first);
    waitForReply();
    EXPECT_EQ(AccountInfoProxy::getRoleById(first), nullptr);
    createRole("小禾");  // the name is free again
}

TEST_F(LoginRoad, TakesAPlayerBackToHisLastRole)
{
    enterAsGuest();
    const uint64_t first = createRole("小禾");
    createRole("阿风");
    LoginController::cmdSelectRole(first);
    waitForView<MapScene>();

    PlatformManager::loginGameAccount();  // who has been in the game wants to choose
    client.waitUntil("a new login", [] { return g_Socket.IsConnect() && AccountInfoProxy::getRolesList().size() == 2; });
    client.turn(4);
    waitForView<GameSelectRole>();

    PlatformManager::gameServerClose();
    AccountInfoProxy::setCharacterId("");  // the next start of the program
    AccountInfoProxy::setAreaId("3");
    road.isServerGuessed = true;  // as on a new phone
    PlatformManager::loginGameAccount();
    waitForView<MapScene>();
    EXPECT_EQ(PlayerDataProxy::getPlayer().name, "小禾");
    EXPECT_EQ(AccountInfoProxy::getAreaId(), "2");  // where he played

    // His role is refused: he chooses another one.
    road.enterToKWIndexPage();
    world.game.push(*Request(3, 0).u16(11).packet());
    waitForView<GameSelectRole>();
    EXPECT_FALSE(shows<KWIndexPage>());
}

// Overnight his server has moved, he has more roles than slots, and the last one needs another name.
TEST_F(LoginRoad, OffersEachRoleAfterServersWereJoined)
{
    enterAsGuest();
    const uint64_t last = createRole("小禾");
    LoginController::cmdSelectRole(last);
    waitForView<MapScene>();
    world.game.withRealm([last](sandbox::Realm& realm) {
        sandbox::Role& role = *realm.find(last);
        role.mustRename = true;
        for (const char* name : {"阿风", "静水", "白露"}) realm.add({.user = role.user, .area = role.area, .name = name});
    });
    PlatformManager::gameServerClose();
    AccountInfoProxy::setCharacterId("");  // the next start of the program
    wait();
    servers.setServerList({{.realmId = 2, .ip = "127.0.0.1", .port = 1}});
    PlatformManager::loginGameAccount();
    waitUntilTold(text(2197));
    closeMessages();
    wait();
    PlatformManager::loginGameAccount();
    waitForView<GameSelectRole>();
    client.turn(1);
    EXPECT_TRUE(client.sees("Lv1  白露"));
}

TEST_F(LoginRoad, TellsOfEachFailureAndLetsThePlayerTryAgain)
{
    enterAsGuest();
    createRole("小禾");
    PlatformManager::gameServerClose();
    const std::string account = AccountInfoProxy::getAccountOrUIN(), session = AccountInfoProxy::getPasswordOrSessionId();
    const std::vector<ServerInfo> list = servers.getServerList();
    struct Case {
        int message;
        std::function<void()> spoil;
    };
    const Case cases[] = {
        {2454, [&] { world.web.fail("/login/login.php", Fault::notFound); }},
        {2454, [&] { world.web.fail("/login/login.php", Fault::empty); }},
        {2454, [&] { AccountInfoProxy::setPasswordOrSessionId("old"); }},  // refused
        {2204, [&] { servers.setServerList({}); }},
        {2197, [&] { servers.setServerList({{.realmId = 2, .ip = "127.0.0.1", .port = 1}}); }},
        {2197, [&] { servers.setServerList({{.realmId = 2}}); }},
    };
    for (const Case& c : cases) {
        wait();  // the start page has its servers
        c.spoil();
        PlatformManager::loginGameAccount();
        waitUntilTold(text(c.message, 100));
        EXPECT_TRUE(shows<KWIndexPage>());
        EXPECT_EQ(AccountInfoProxy::getAccountType(), "1");
        if (&c < cases + 2) {
            EXPECT_TRUE(PlatformManager::isLogined) << "only a refusal logs him out";
        }
        closeMessages();
        EXPECT_FALSE(client.sees("OK")) << "one message for one failure: " << c.message;

        world.web.recover();
        servers.setServerList(list);
        AccountInfoProxy::setPasswordOrSessionId(session);
        PlatformManager::loginGameAccount();
        waitForView<GameSelectRole>();
        PlatformManager::gameServerClose();
        EXPECT_TRUE(AccountInfoProxy::getRolesList().empty());
    }

    PlatformManager::loginGameAccount();
    waitForView<GameSelectRole>();
    client.turn(1);
    client.tap("delete");
    client.turn(0.4f);
    EXPECT_TRUE(told(1020));
    LoginController::cmdSelectRole(1);
    world.game.hangUp();
    waitUntilTold(text(2196));
    EXPECT_TRUE(shows<KWIndexPage>());
    EXPECT_FALSE(told(1020)) << "the question went with the roles";
    EXPECT_FALSE(LoginController::isSendProtocol);
}

TEST_F(LoginRoad, ASessionThatRanOutIsRenewed)
{
    DeviceInfo::device_model = "Phone 102:00";  // the guest's
    enterAsGuest();
    createRole("小禾");
    PlatformManager::gameServerClose();
    AccountInfoProxy::setPasswordOrSessionId("old");
    const auto enter = [&] {
        waitForStartPage();
        client.tap("enterBtn");
    };
    enter();
    waitUntilTold(text(2454, 100));
    closeMessages();
    enter();
    waitForView<GameSelectRole>();
}

TEST_F(LoginRoad, TellsWhyTheServerSendsThePlayerAway)
{
    world.game.beSilent();
    const auto refuse = [&] {
        PlatformManager::quickGame();
        client.waitUntil("the login", [&] { return !world.game.takeRequests().empty(); });
        world.game.push(*Request(1, 0).u16(11).packet());
        std::this_thread::sleep_for(std::chrono::milliseconds(20));  // it is on its way
        world.game.hangUp();
        while (g_Socket.IsConnect()) std::this_thread::yield();
        waitUntilTold(Util::errorCodeShow(11));
        EXPECT_TRUE(shows<KWIndexPage>());
    };
    refuse();
    waitUntilTold(text(2196));
    closeMessages();
    engine::director().run(engine::make<engine::Scene>());  // another role was wanted while playing
    refuse();
}

TEST_F(LoginRoad, LeavesAServerThatDoesNotAnswer)
{
    const auto isLeft = [&] {
        client.waitFor(text(2197), 30);
        EXPECT_FALSE(g_Socket.IsConnect());
        EXPECT_TRUE(shows<KWIndexPage>());
        closeMessages();
    };
    world.game.beSilent();
    PlatformManager::quickGame();
    isLeft();
    world.game.beSilent(false);
    enterAsGuest();
    world.game.beSilent();
    LoginController::cmdCreateRole("小禾", 1);
    isLeft();
}

TEST_F(LoginRoad, RunsOneLoginAtATimeAndForgetsItWhenThePlayerLeaves)
{
    enterAsGuest();
    PlatformManager::gameServerClose();
    world.web.fail("/login/login.php", Fault::slow);
    const auto asked = [&] { return world.web.requests("/login/login.php").size(); };
    const size_t before = asked();
    PlatformManager::loginGameAccount();
    PlatformManager::loginGameAccount();
    client.waitUntil("the request", [&] { return asked() == before + 1; });
    client.turn(0.1f);

    PlatformManager::doLoginOut();
    AccountInfoProxy::setUserId("of somebody else");
    wait();
    EXPECT_EQ(asked(), before + 1);
    EXPECT_EQ(AccountInfoProxy::getUserId(), "of somebody else");
    EXPECT_FALSE(g_Socket.isConnecting() || g_Socket.IsConnect());
    EXPECT_TRUE(shows<KWIndexPage>());

    // The game server's answer is there, but the player has left.
    world.web.recover();
    PlatformManager::loginGameAccount();
    waitForView<KWCreateRolePanel>();
    world.game.takeRequests();
    LoginController::cmdCreateRole("小禾", 1);
    while (world.game.takeRequests().empty()) std::this_thread::yield();
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    PlatformManager::doLoginOut();
    client.turn(0.5f);
    EXPECT_TRUE(shows<KWIndexPage>());
    EXPECT_TRUE(AccountInfoProxy::getRolesList().empty());
}

TEST_F(LoginRoad, LeadsOutOfAGameThatIsGone)
{
    enterAsGuest();
    createRole("小禾");
    const auto playSomewhere = [&] {
        engine::director().run(engine::make<engine::Scene>());
        EXPECT_FALSE(AccountScene::isOnStage());
    };
    playSomewhere();  // another role is wanted, but the server cannot be reached
    servers.setServerList({{.realmId = 2, .ip = "127.0.0.1", .port = 1}});
    PlatformManager::loginGameAccount();
    waitUntilTold(text(2197));
    EXPECT_TRUE(shows<KWIndexPage>());
    closeMessages();

    for (int channel : {100, 102, 999}) {  // back after a long absence
        PlatformManager::gamePlatform = channel;
        playSomewhere();
        engine::post("NOTE_BIND_ACCOUNT_SUCCESSED");
        EXPECT_EQ(shows<KWIndexPage>(), channel == 102);
        engine::post("back_to_index_page");
        EXPECT_TRUE(shows<KWIndexPage>()) << channel;
    }
}

TEST_F(LoginRoad, WhoPicksAnotherServerLeavesTheOneBefore)
{
    enterAsGuest();
    LoginController::cmdSelectRole(createRole("小禾"));
    engine::post("ServerListPanel_itemClick", 1);
    EXPECT_TRUE(shows<KWIndexPage>());
    EXPECT_FALSE(g_Socket.IsConnect()) << "the late reply would take him into its world";
}

TEST_F(LoginRoad, FollowsTheViews)
{
    road.getLoginController()->showServerInfoView(false);
    EXPECT_TRUE(shows<ServerListPanel>());
    engine::post("GameSelectRole_CreateRole");
    EXPECT_TRUE(shows<KWCreateRolePanel>());
    engine::post("KWCreateRolePanel_backHandler_notefy");  // without a role: to the start page
    EXPECT_TRUE(shows<KWIndexPage>());
    AccountInfoProxy::addRole({.id = 7});
    engine::post("KWCreateRolePanel_backHandler_notefy");
    EXPECT_TRUE(shows<GameSelectRole>());
    EXPECT_FALSE(shows<KWIndexPage>());
    engine::post("ServerListPanel_itemClick", 1);
    EXPECT_TRUE(shows<KWIndexPage>());
    EXPECT_FALSE(shows<GameSelectRole>());
}

TEST(PracticeRoles, OutliveTheServer)
{
    TestClient client;
    const auto speak = [&](sandbox::PracticeServer& server, Request&& request) {
        if (!g_Socket.IsConnect()) {
            g_Socket.Connect("127.0.0.1", server.port(), 1000);
            client.waitUntil("the connection", [] { return g_Socket.IsConnect(); });
        }
        request.send();
        PacketPtr reply;
        while (!reply || reply->notice() != Notice::none) reply = g_Socket.GetRecvPacket();
        return std::string(reply->bytes().substr(NetPacket::kHeader));
    };
    const auto login = [] { return Request(1, 0).text("7").u32(0).u16(1); };
    std::string before;
    for (bool isFirst : {true, false}) {
        sandbox::PracticeServer server(0, client.folder());
        const std::string roles = speak(server, login());
        if (isFirst) {
            speak(server, Request(2, 0).text("小禾").u32(1));
            before = speak(server, login());
            EXPECT_NE(before, roles);
        } else {
            EXPECT_EQ(before, roles);
        }
        g_Socket.Disconnect();
    }
}

}  // namespace
