// Accounts of the own account centre, from the first guest login to a changed password, against the practice services.
#include "core/resources/DeploymentSettings.h"
#include "core/text/Md5.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/UserDefaults.h"
#include "tests/LoopbackServer.h"
#include "tests/login/AccountWorld.h"

using namespace zav;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(AccountCentre, AGuestBindsTheAccountAndLogsInByItselfAtTheNextStart)
{
    AccountWorld it;
    it.manager.dologinEx();
    EXPECT_EQ(engine::http().running(), 0) << "nobody is known yet";

    it.manager.guestLoginKW();
    it.wait();
    const std::string account = AccountInfoProxy::getAccountOrUIN();
    EXPECT_FALSE(account.empty());
    EXPECT_EQ(it.saved.getRecetlyKWAccountInfo()->user_type, "1");
    EXPECT_EQ(it.world.web.requests("/login/login.php").size(), 1) << "on to the game at once";

    std::vector<std::string> heard;
    engine::Owner observer;
    for (const char* name : {"kw_login_success", "kw_bind_success"})
        engine::observe(&observer, name, [&, name] { heard.push_back(name); });
    it.manager.bindKW(account, "ninja@a.cn", "secret1");
    it.wait();
    EXPECT_THAT(heard, ElementsAre("kw_login_success", "kw_bind_success"));
    EXPECT_EQ(AccountInfoProxy::getNickName(), "ninja@a.cn");
    EXPECT_EQ(it.saved.getKWUserList().size(), 1);

    PlatformManager::isLogined = false;
    it.saved.init();  // the next start
    it.manager.dologinEx();
    it.wait();
    EXPECT_TRUE(PlatformManager::isLogined);
    EXPECT_EQ(AccountInfoProxy::getAccountOrUIN(), account);
    EXPECT_EQ(it.saved.getRecetlyKWAccountInfo()->pwd, "secret1");
}

TEST(AccountCentre, TwoGamesOnOneMachineAreTheSameGuest)
{
    AccountWorld it;
    std::vector<std::string> sessions;
    for (int game = 0; game < 2; ++game) {
        it.manager.guestLoginKW();
        it.wait();
        sessions.push_back(AccountInfoProxy::getPasswordOrSessionId());
    }
    EXPECT_NE(sessions[0], sessions[1]);
    const sandbox::AccountCentre successor(it.client.folder() + "world/accounts.json");
    for (const std::string& session : sessions) EXPECT_NE(successor.userId(AccountInfoProxy::getAccountOrUIN(), session), 0);
    EXPECT_EQ(successor.userId(AccountInfoProxy::getAccountOrUIN(), ""), 0);
}

TEST(AccountCentre, RegistersAndChangesThePassword)
{
    AccountWorld it;
    it.manager.registerKW("a+b@a.cn", "first&1");
    it.wait();
    EXPECT_TRUE(it.shows(2216));
    it.closeMessages();
    it.manager.modifyPwdKW(AccountInfoProxy::getAccountOrUIN(), "second#2", "first&1", "a+b@a.cn");
    it.wait();
    EXPECT_EQ(it.saved.getRecetlyKWAccountInfo()->pwd, "") << "to be typed again";
    it.closeMessages();

    it.manager.loginKW("a+b@a.cn", "first&1", "0");
    it.wait();
    EXPECT_TRUE(it.client.sees("帐号或密码错误"));
    EXPECT_FALSE(PlatformManager::isLogined);
    it.manager.loginKW("a+b@a.cn", "second#2", "0");
    it.wait();
    EXPECT_TRUE(PlatformManager::isLogined);
    EXPECT_EQ(AccountInfoProxy::getAccountType(), "0");

    AccountInfoProxy::setNickName("");
    it.manager.forgodPwdKW("a+b@a.cn");
    it.wait();
    EXPECT_TRUE(it.shows(2217));
    EXPECT_EQ(it.saved.getKWUserList().size(), 1);
}

TEST(AccountCentre, TellsWhyALoginFailed)
{
    using sandbox::Fault;
    AccountWorld it;
    for (auto [fault, message] :
         {std::pair{Fault::notFound, 2212}, {Fault::half, 2212}, {Fault::empty, 2213}, {Fault::wrongSign, 2214}}) {
        it.world.web.fail("/vokz", fault, 1);
        it.manager.guestLoginKW();
        it.wait();
        EXPECT_TRUE(it.shows(message)) << message;
        EXPECT_FALSE(PlatformManager::isLogined);
        EXPECT_EQ(AccountInfoProxy::getAccountOrUIN(), "");
        it.closeMessages();
    }
    it.manager.serviceKWResponseHandler({}, {});  // a page of somebody else
    it.client.turn();
    EXPECT_TRUE(it.shows(2213));
    it.closeMessages();
    it.world.web.fail("/vokz", Fault::slow, 1);
    it.manager.guestLoginKW();
    it.wait();
    EXPECT_TRUE(PlatformManager::isLogined) << "slow is no failure";
}

// Whoever can change what comes over plain HTTP must not log the player in to an account of his own.
TEST(AccountCentre, BelievesALoginWithoutASignatureOnlyWhenItCameProtected)
{
    AccountWorld it;
    const std::string words = utils::md5("pracvokz.loginT1S10tice"), shouted = "\"sign\":\"" + words + "\",";
    const auto reply = [](const std::string& sign, const std::string& method) {
        return "{" + sign + R"("status":"0","requestMethod":")" + method +
               R"(","data":{"account":"T1","session":"S1","user_type":"0"}})";
    };
    std::string upper = shouted;
    std::ranges::transform(upper.begin() + 8, upper.end(), upper.begin() + 8, [](char c) { return char(std::toupper(c)); });
    struct Case {
        std::string body, result, whenProtected = result;
    };
    std::string body;
    LoopbackServer server([&](const std::string&) { return LoopbackServer::ok(body); });
    const auto useCentre = [&](const std::string& host) {
        const std::string settings = it.client.folder() + "other.plist";
        engine::writeFile(settings, "<plist><dict><key>account_centre</key><string>" + server.url("vokz", host) +
                                        "</string><key>account_sign_prefix</key><string>prac</string>"
                                        "<key>account_sign_suffix</key><string>tice</string></dict></plist>");
        useDeploymentSettings(settings);
    };

    std::string result;
    TarnwickService service({.answered = [&](auto& r, auto& q) { result = r.account + std::to_string(r.status) + q.email; },
                             .failed = [&](const std::string& message) { result = message; }});
    for (const Case& c : std::vector<Case>{{reply(shouted, "vokz.login"), "T10me"},
                                           {reply(upper, "vokz.login"), text(2214)},
                                           {reply("", "vokz.login"), text(2214), "T10me"},
                                           {reply("", "vokz.reg"), text(2214), "T10me"},
                                           {reply("", "vokz.guestlogin"), text(2214), "T10me"},
                                           {reply("", "vokz.bind"), "T10me"},
                                           {R"({"status":3,"requestMethod":"vokz.login","msg":"no"})", "3me"},
                                           {"[]", "0me"},
                                           {"no json", "0me"}}) {
        body = c.body;
        for (const std::string& host : {outerAddress(), std::string("127.0.0.1")}) {
            if (host.empty()) continue;  // no network here
            useCentre(host);
            service.pullRequest(TarnwickServiceType::login, {.email = "me"});
            it.wait();
            EXPECT_EQ(result, host == "127.0.0.1" ? c.whenProtected : c.result) << host << c.body;
        }
    }
    // Email and method alone are signed; the old password is no part of any request.
    service.pullRequest(TarnwickServiceType::forgot, {.email = "a b", .pwd = "x"});
    it.wait();
    EXPECT_THAT(server.requests().back(),
                HasSubstr("/vokz?requestMethod=vokz.forgot&email=a%20b&sign=" + utils::md5("pracvokz.forgota btice") + " "));
}

TEST(AccountCentre, LeavesNoSecretBehind)
{
    AccountWorld it;
    it.manager.registerKW("a@a.cn", "Geheim77");
    it.wait();
    const std::string session = AccountInfoProxy::getPasswordOrSessionId();
    PlatformManager::loginGameAccount();
    g_serverMgr.HttpBindAccount(1, "T1", session);
    g_serverMgr.SendActiveCode(
        &g_serverMgr, "1", "1", "NINJA2026", "777", [](const std::string&) {}, [] {});
    it.wait();
    EXPECT_FALSE(session.empty());
    for (const std::string& secret : {std::string("Geheim77"), session, std::string("NINJA2026"), std::string("prac")})
        EXPECT_FALSE(it.client.logged(secret)) << secret;

    const std::string stored = engine::userDefaults().text("localstorage-tarnwick-user-account-info");
    EXPECT_THAT(stored, HasSubstr("a@a.cn"));
    EXPECT_THAT(stored, Not(HasSubstr("Geheim77")));
    it.saved.init();
    EXPECT_EQ(it.saved.getRecetlyKWAccountInfo()->pwd, "Geheim77");
    const std::filesystem::path key = it.client.folder() + ".key/accounts";
    EXPECT_EQ(std::filesystem::status(key).permissions(), std::filesystem::perms(0600));

    std::filesystem::remove(key);
    it.saved.init();
    EXPECT_EQ(it.saved.getRecetlyKWAccountInfo()->pwd, "");
    EXPECT_EQ(it.saved.getRecetlyKWAccountInfo()->email, "a@a.cn");
}
