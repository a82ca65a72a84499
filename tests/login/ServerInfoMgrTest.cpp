// The operator's web services: what the game asks, whom it asks next, and what it makes of the answers.
#include "Components/windows/LoaderManager.h"
#include "engine/base/Notifications.h"
#include "tests/LoopbackServer.h"
#include "tests/login/AccountWorld.h"

using namespace zav;
using sandbox::Fault;
using testing::ElementsAre;

namespace {

// The hosts that were asked, without their port.
std::vector<std::string> hosts(const AccountWorld& it, const std::string& part)
{
    std::vector<std::string> names;
    for (const auto& request : it.world.web.requests(part)) names.push_back(request.host.substr(0, request.host.find(':')));
    return names;
}

struct Login {
    int answers = 0, failures = 0;
    bool accepted = false;
    void send()
    {
        g_serverMgr.RequestLoginAcc([this](bool ok) { ++answers, accepted = ok; }, [this] { ++failures; });
    }
};

}  // namespace

TEST(ServerInfoMgr, AsksTheNextHostForTheServerListAndThenTellsThePlayer)
{
    AccountWorld it;
    std::vector<ServerInfo> list;
    int calls = 0;
    const auto ask = [&] {
        g_serverMgr.RequestServerList([&](const auto& servers) { list = servers, ++calls; });
        it.wait();
    };
    it.world.web.fail("127.0.0.1", Fault::notFound);
    ask();
    EXPECT_THAT(hosts(it, "serverinfo"), ElementsAre("127.0.0.1", "localhost"));
    ASSERT_EQ(list.size(), 3);
    EXPECT_EQ(list[2].realmId, 3);
    EXPECT_EQ(list[2].recommend, 1);
    EXPECT_EQ(list[2].port, it.world.game.port());

    it.world.web.fail("localhost", Fault::half);
    ask();
    EXPECT_EQ(calls, 1);
    it.client.tap("OK");
    EXPECT_FALSE(it.client.sees("OK")) << "one message, not two";
}

TEST(ServerInfoMgr, ReadsEachServerForItself)
{
    AccountWorld it;
    std::string body;
    LoopbackServer server([&](const std::string&) { return LoopbackServer::ok(body); });
    g_serverMgr.setHosts("", "127.0.0.1:" + std::to_string(server.port()));
    struct Case {
        std::string body, ports;
    };
    for (const Case& c : std::vector<Case>{{R"([{"realmid":"1","port":"80"},{"realmid":2}])", "80 0 "},
                                           {"[]", ""},
                                           {R"({"realmid":1})", ""},
                                           {"?", ""},
                                           {"", "not called"}}) {
        std::string ports = "not called";
        body = c.body;
        g_serverMgr.RequestServerList([&](const auto& servers) {
            ports.clear();
            for (const ServerInfo& one : servers) ports += std::to_string(one.port) + " ";
        });
        it.wait();
        EXPECT_EQ(ports, c.ports) << c.body;
    }
}

TEST(ServerInfoMgr, LogsInThroughFourHostsInTurn)
{
    AccountWorld it;
    it.manager.registerKW("a@a.cn", "secret1");
    it.wait();
    it.closeMessages();

    Login login;
    it.world.web.fail("127.0.0.1", Fault::half);
    it.world.web.fail("localhost", Fault::notFound, 2);
    login.send();
    it.wait();
    EXPECT_TRUE(login.accepted) << "the last address knows the session too";
    EXPECT_THAT(hosts(it, "login.php"), ElementsAre("127.0.0.1", "localhost", "inner1.localhost", "inner2.localhost"));
    EXPECT_FALSE(AccountInfoProxy::getUserId().empty());
    const auto asked = it.world.web.requests("login.php");
    EXPECT_EQ(asked[0].headers.at("source"), "100");
    EXPECT_TRUE(asked[0].values.contains("appid") && !asked[1].values.contains("appid"));

    it.world.web.fail("", Fault::notFound);
    login.send();
    it.wait();
    EXPECT_EQ(login.failures, 1);
    EXPECT_EQ(login.answers, 1);
    EXPECT_TRUE(it.client.sees(text(2454, 100)));

    g_serverMgr.setHosts(it.world.web.host("another.localhost"), it.world.web.host());
    login.send();
    it.wait();
    EXPECT_EQ(hosts(it, "login.php").size(), 10) << "the inner addresses belong to the fallback host alone";
}

TEST(ServerInfoMgr, ARefusedAccountIsNotAccepted)
{
    AccountWorld it;
    std::string body;
    LoopbackServer server([&](const std::string&) { return LoopbackServer::ok(body); });
    g_serverMgr.setHosts("", "127.0.0.1:" + std::to_string(server.port()));
    const std::string account = R"("accountInfo":{"acctype":"0","userid":"77"})";
    struct Case {
        std::string body, userId;
        bool accepted;
    };
    for (const Case& c : std::vector<Case>{{"{" + account + R"(,"err_no":"0"})", "77", true},
                                           {R"({"err_no":"3",)" + account + "}", "", false},
                                           {"{" + account + R"(,"err_no":3})", "77", false}}) {
        body = c.body;
        Login login;
        login.send();
        it.wait();
        EXPECT_EQ(login.answers, 1);
        EXPECT_EQ(login.accepted, c.accepted) << c.body;
        EXPECT_EQ(AccountInfoProxy::getUserId(), c.userId) << c.body;
    }
}

TEST(ServerInfoMgr, FetchesABillNumberForThePayment)
{
    AccountWorld it;
    LoaderManager::init(&it.client.stage());
    std::string bill;
    int failures = 0;
    engine::Owner observer;
    engine::observe(&observer, " NOTE_PAY_HTTP_BACK", [&](const engine::Note& note) { bill = *note.get<std::string>(); });
    const auto pay = [&](const std::string& area) {
        g_serverMgr.PayForItem(&observer, area, "7", "T1", 10001, 1, 6, [&] { ++failures; });
        const bool waits = LoaderManager::getLoader();
        it.wait();
        EXPECT_FALSE(LoaderManager::getLoader());
        return waits;
    };
    EXPECT_FALSE(pay(""));
    EXPECT_TRUE(pay("1"));
    EXPECT_EQ(bill, "P6-1");
    const sandbox::WebRequest asked = it.world.web.requests("getbillno").at(0);
    for (const auto& [name, value] : std::map<std::string, std::string>{
             {"districtid", "1"}, {"characterid", "7"}, {"account", "T1"}, {"userid", "10001"}, {"itemid", "6"}})
        EXPECT_EQ(asked[name], value) << name;
    EXPECT_EQ(g_serverMgr.billResult(), 0);

    bill.clear();
    it.world.web.fail("getbillno", Fault::empty, 1);
    EXPECT_TRUE(pay("1"));
    EXPECT_TRUE(it.shows(2455));
    it.world.web.fail("getbillno", Fault::notFound, 1);
    EXPECT_TRUE(pay("1"));
    EXPECT_EQ(bill, "");
    EXPECT_EQ(failures, 3);
}

TEST(ServerInfoMgr, RedeemsAGiftCodeOnce)
{
    AccountWorld it;
    std::string player;
    it.world.game.withRealm([&](sandbox::Realm& realm) { player = std::to_string(realm.add({}).id); });
    std::vector<std::string> errors;
    for (const char* code : {"NINJA2026", "NINJA2026", "a&b"}) {
        g_serverMgr.SendActiveCode(
            &g_serverMgr, player, "1", code, "777", [&](const std::string& error) { errors.push_back(error); }, [] {});
        it.wait();
    }
    EXPECT_THAT(errors, ElementsAre("0", "-1001", "-1000"));
    EXPECT_EQ(it.world.web.requests("exchangegift").back()["cardno"], "a&b");
}
