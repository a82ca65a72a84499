// What each distribution channel does itself, and what its kit does.
#include "core/app/DeviceInfo.h"
#include "engine/base/Notifications.h"
#include "login/AccountScene.h"
#include "login/account/KWAccountServerManager.h"
#include "shell/Callbacks.h"
#include "tests/login/AccountWorld.h"

using namespace zav;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down what it was asked for.
struct Kit : desktop::DesktopShell {
    std::vector<std::string> calls = {};
    std::string description = "desktop";
    int channel = 100;

    std::function<void()> answer = [] {};

    void note(const std::string& call)
    {
        calls.push_back(call);
        answer();
    }
    int platformId() override { return channel; }
    std::string platformDescription() override { return description; }
    void tellLoginServer(const std::string& url) override { note("server " + url); }
    void doLogin() override { note("login"); }
    void doLoginOut() override { note("logout"); }
    void switchAccount() override { note("switch"); }
    void tellArea(const std::string& area) override { note("area " + area); }
    void showFloatButton() override { note("button"); }
    void buy(const Purchase& p) override { note("buy " + p.bill + " " + p.product + " " + p.name); }
    void payWithAlipay(const Purchase& p) override { note("alipay " + p.bill + " " + p.product + " " + p.name); }
    void initSdk() override { note("start"); }
    void buyForVarek(const Purchase& p) override { note("109 " + p.area + " " + p.bill); }
    void buyForVarekTwan(const Purchase& p) override { note("120 " + p.area + " " + p.product + " " + p.bill); }
    void registerUser(const std::string& email, const std::string& pwd) override { note("register " + email + " " + pwd); }
    void loginUser(const std::string& email, const std::string&) override { note("login " + email); }
    void guestLogin(const std::string& uuid) override { note("guest " + uuid); }
    void guestLoginSecond(const std::string& uuid) override { note("second " + uuid); }
};

struct Channels : testing::Test, AccountWorld {
    Channels()
    {
        gbFrameInited = false;  // no views
        DeviceInfo::device_uuid = "uuid";
        KWLoginServerDataProxy::getInstance()->setServerList({{.realmId = 3, .ip = "127.0.0.1"}});
        AccountInfoProxy::setAreaId("3");
    }
    ~Channels() override { KWAccountServerManager::getInstance()->leaveGameServer(); }

    std::vector<std::string> callsOf(int channel, const std::function<void()>& action)
    {
        PlatformManager::gamePlatform = channel;
        kit.calls.clear();
        action();
        return kit.calls;
    }
    Kit kit;
};

TEST_F(Channels, StartAsTheKitSays)
{
    kit.channel = 107;
    PlatformManager::start();
    EXPECT_EQ(PlatformManager::gamePlatform, 107);
    EXPECT_THAT(kit.calls, ElementsAre("server http://localhost:" + std::to_string(world.web.port()) + "/"));
    kit.description = "%s" + std::string(60, 'x');
    EXPECT_EQ(PlatformManager::getChanneId(), "%s" + std::string(47, 'x'));
    EXPECT_THAT(callsOf(104, [] { PlatformManager::showFloatButton(0, 0, true); }), ElementsAre("button"));
    EXPECT_THAT(callsOf(105, [] { PlatformManager::showFloatButton(0, 0, true); }), IsEmpty());
}

TEST_F(Channels, LogInThroughTheirKitOrTheAccountCentre)
{
    PlatformManager::isLogined = true;
    for (int own : {100, 109, 120, 122}) EXPECT_THAT(callsOf(own, PlatformManager::doLogin), IsEmpty()) << own;
    EXPECT_THAT(callsOf(102, PlatformManager::doLogin), IsEmpty());  // logged in already
    EXPECT_THAT(callsOf(101, PlatformManager::doLogin), ElementsAre("login"));
    EXPECT_THAT(callsOf(101, PlatformManager::doLoginEx), ElementsAre("start"));
    EXPECT_THAT(callsOf(101, [] { PlatformManager::switchAccount(); }), ElementsAre("switch"));

    const AccountRequest guest{.user_type = "1"};
    EXPECT_FALSE(PlatformManager::registerUser("a@b", "1"));
    EXPECT_TRUE(PlatformManager::isLogined);
    EXPECT_THAT(callsOf(120,
                        [&] {
                            EXPECT_TRUE(PlatformManager::registerUser("a@b", "1"));
                            PlatformManager::loginUser("a@b", "1", {});
                            PlatformManager::loginUser("", "", guest);
                            PlatformManager::guestUser();
                        }),
                ElementsAre("register a@b 1", "login a@b", "second uuid", "guest uuid"));
    EXPECT_FALSE(PlatformManager::isLogined);
}

TEST_F(Channels, MayAnswerWithinTheCall)
{
    PlatformManager::gamePlatform = 120;
    kit.answer = [] { callbacks::accountLoggedIn({.account = "8", .userType = "0"}); };
    for (const auto logIn : {+[] { PlatformManager::guestUser(); }, +[] { PlatformManager::registerUser("a@b", "1"); }}) {
        PlatformManager::isLogined = false;
        logIn();
        EXPECT_TRUE(PlatformManager::isLogined);
    }
}

TEST_F(Channels, MayAnswerAgainWhileThePlayerIsInTheGame)
{
    for (bool second : {true, false}) {
        callbacks::guestLoggedIn({.account = "8", .userType = "1"}, true);
        AccountInfoProxy::addRole({.id = 1});
        callbacks::guestLoggedIn({.account = "8", .userType = "1"}, second);
        EXPECT_FALSE(AccountInfoProxy::getRolesList().empty());
    }
    EXPECT_EQ(engine::http().running(), 0) << "no login to the game either";
}

TEST_F(Channels, StartTheGameWhenAnAccountAndAServerAreKnown)
{
    const auto logins = [&] { return wait(), world.web.requests("/login/login.php").size(); };
    AccountInfoProxy::setAreaId("9");
    PlatformManager::quickGame();
    EXPECT_TRUE(shows(2335));  // no such server
    AccountInfoProxy::setAreaId("3");

    EXPECT_THAT(callsOf(121, PlatformManager::quickGame), ElementsAre("switch"));
    AccountInfoProxy::setAccountOrUIN("8");
    EXPECT_EQ(logins(), 0u);
    EXPECT_THAT(callsOf(121, PlatformManager::quickGame), ElementsAre("area 3"));
    KWLoginServerDataProxy::getInstance()->setServerList({{.realmId = 5, .ip = "127.0.0.1", .recommend = 1}});
    EXPECT_EQ(logins(), 1u);
    EXPECT_THAT(kit.calls, ElementsAre("area 3", "area 5"));  // where he plays
    closeMessages();
    callsOf(100, PlatformManager::quickGame);  // known, but not logged in
    EXPECT_EQ(logins(), 1u);
    EXPECT_TRUE(world.web.requests("/vokz").empty());
}

TEST_F(Channels, SellThroughTheirKitButNotToGuests)
{
    const auto usual = PlatformManager::findPayItem;
    PlatformManager::findPayItem = [](int id) {
        return id == 1 ? std::optional(PayItem{.name = "金币", .product = "gold60", .price = 6}) : std::nullopt;
    };
    const auto buy = [] { PlatformManager::buy(1, "B7"); };
    AccountInfoProxy::setAccountType("0");
    EXPECT_THAT(callsOf(100, buy), ElementsAre("buy B7 gold60 金币"));
    EXPECT_THAT(callsOf(109, buy), ElementsAre("109 3 B7"));
    EXPECT_THAT(callsOf(122, buy), ElementsAre("120 3 gold60 B7"));
    EXPECT_THAT(callsOf(100, [] { PlatformManager::buy(2, "B8"); }), IsEmpty());
    EXPECT_THAT(callsOf(100, [] { AlipayManager::pay(6, "B9", "gold60", "金币"); }), ElementsAre("alipay B9 gold60 金币"));
    AccountInfoProxy::setAccountType("1");
    EXPECT_THAT(callsOf(109, buy), IsEmpty());
    EXPECT_THAT(callsOf(120, buy), IsEmpty());
    client.turn();
    EXPECT_TRUE(shows(2336));
    EXPECT_TRUE(client.sees("为了更好的保护您的角色信息，请绑定帐号！"));
    PlatformManager::findPayItem = usual;
}

TEST_F(Channels, TellWhenAnAccountWasBoundOrLeft)
{
    int bound = 0, left = 0;
    engine::Owner listener;
    engine::observe(&listener, "NOTE_BIND_ACCOUNT_SUCCESSED", [&] { ++bound; });
    engine::observe(&listener, "NOTE_LOGINOUT_ACCOUNT", [&] { ++left; });
    PlatformManager::bindAccountHTTPCallback(5);
    client.turn();
    EXPECT_FALSE(client.sees("OK"));
    PlatformManager::bindAccountHTTPCallback(0);
    client.turn();
    EXPECT_TRUE(shows(2334));
    EXPECT_EQ(bound, 2);

    AccountInfoProxy::setAccountOrUIN("8");
    AccountInfoProxy::addRole({.id = 1});
    EXPECT_THAT(callsOf(101, PlatformManager::doLoginOut), ElementsAre("logout"));
    EXPECT_TRUE(AccountInfoProxy::getRolesList().empty());
    EXPECT_EQ(AccountInfoProxy::getAccountOrUIN(), "8");
    EXPECT_THAT(callsOf(101, PlatformManager::doLogoutHandler), IsEmpty());
    EXPECT_EQ(AccountInfoProxy::getAccountOrUIN(), "");
    EXPECT_EQ(left, 2);
}

}  // namespace

TEST(PlatformManager, LoggingOutForgetsTheSessionKey)
{
    AccountWorld it;
    for (const auto logOut : {PlatformManager::doLogoutHandler, +[] { TarnwickUserMannager::getInstance()->doLoginOut(); }}) {
        AccountInfoProxy::setPasswordOrSessionId("key");
        logOut();
        EXPECT_EQ(AccountInfoProxy::getPasswordOrSessionId(), "");
    }
}
