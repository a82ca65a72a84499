// The start page: account, game server, and the way into the game.
#include "login/startpage/KWIndexPage.h"

#include "Components/windows/LoaderManager.h"
#include "login/servers/KWLoginServerDataProxy.h"
#include "tests/login/AccountWorld.h"

namespace zav {
namespace {

using namespace engine;

class StartPage : public testing::Test, protected AccountWorld {
protected:
    StartPage()
    {
        for (const char* sheet : {"KWUIAssets", "resLanguage"}) frames().addSheet("UI/" + std::string(sheet) + ".plist");
        AccountInfoProxy::setAreaId("");
        LoaderManager::init(&client.stage());
        world.web.fail("/login/serverinfo.php", sandbox::Fault::empty);
        world.web.fail("/vokz", sandbox::Fault::notFound);
        useServers(12);
    }
    void useServers(int count, int recommended = 0)
    {
        std::vector<ServerInfo> all;
        for (int id = 1; id <= count; ++id)
            all.push_back({.realmId = id, .realmName = "S" + std::to_string(id), .recommend = id == recommended});
        store.setServerList(all);
    }
    // The servers stay those of the test: the service has none to offer.
    KWIndexPage& open()
    {
        client.stage().removeAll();
        KWIndexPage& page = *client.stage().add(make<KWIndexPage>(1));
        waitForStartPage();
        return page;
    }
    std::string shown(const std::string& label)
    {
        auto* widget = dynamic_cast<Widget*>(findNode(&client.stage(), [&](Node& n) { return n.name() == label; }));
        return widget && widget->isShown() ? widget->text() : "";
    }

    KWLoginServerDataProxy& store = *KWLoginServerDataProxy::getInstance();
};

TEST_F(StartPage, ChoosesTheServerThatThePlayerLikelyWants)
{
    open();
    EXPECT_EQ(shown("serverLabel"), "12区 S12");  // the newest
    EXPECT_EQ(shown("recommondServerLabel"), "12区 S12");
    AccountInfoProxy::setAreaId("3");
    open();
    EXPECT_EQ(shown("serverLabel"), "3区 S3");
    useServers(12, 7);
    open();
    EXPECT_EQ(shown("serverLabel"), "7区 S7");
    EXPECT_EQ(shown("recommondServerLabel"), "7区 S7");

    saved.setRecetlyKWAccount({.email = "a@b.c", .pwd = "", .user_type = "2", .account = "ninja"});
    for (int id : {5, 99}) store.saveServerIdIntoAccount("ninja", id);  // 99 is closed now
    KWIndexPage& page = open();
    EXPECT_EQ(shown("serverLabel"), "5区 S5");
    store.saveServerIdIntoAccount("sister", 8);
    saved.setRecetlyKWAccount({.user_type = "2", .account = "sister"});
    page.loginAndUpdateView();
    EXPECT_EQ(shown("serverLabel"), "8区 S8");

    page.setShowServerInfo(9);
    page.setShowServerInfo(99);
    post("ServerList_Response");
    EXPECT_EQ(shown("serverLabel"), "9区 S9");  // what was chosen by hand stays
}

TEST_F(StartPage, EntersOnceAndWithAServerOnly)
{
    int updates = 0;
    Owner listener;
    observe(&listener, "assets_update_complete", [&] { ++updates; });

    useServers(0);
    open();
    EXPECT_EQ(shown("recommondServerLabel"), "");
    client.tap("enterBtn");
    client.turn();
    EXPECT_TRUE(shows(2204));
    closeMessages();

    useServers(2);
    post("ServerList_Response");
    client.tap("enterBtn");
    EXPECT_EQ(updates, 0);  // too soon after the first time
    client.turn(1.5f);
    client.tap("enterBtn");
    client.tap("enterBtn");
    client.waitUntil("the end of the update", [&] { return updates > 0; });
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(AccountInfoProxy::getAreaId(), "2");
    EXPECT_FALSE(LoaderManager::getLoader());
}

TEST_F(StartPage, WantsASavedAccountToLogInFirst)
{
    saved.setRecetlyKWAccount({.email = "a@b.c", .pwd = "", .user_type = "2", .account = "ninja"});
    open();
    client.tap("enterBtn");
    client.turn();
    EXPECT_TRUE(shows(2205));
}

TEST_F(StartPage, LogsAGuestInAgain)
{
    saved.setRecetlyKWAccount({.user_type = "1", .account = "guest"});
    open();
    world.web.recover();
    client.tap("enterBtn");
    wait();
    EXPECT_FALSE(shows(2205));
    EXPECT_TRUE(PlatformManager::isLogined);
}

TEST_F(StartPage, OffersTheGuideOfThisChannel)
{
    const auto guideOf = [this](const std::string& channel) {
        writeFile(world.web.files() / "pages/guides.json",
                  R"([{"platformid": ")" + channel + R"(", "url": "http://127.0.0.1/guide"}])");
        open();
        return client.sees("gongluebtn");
    };
    EXPECT_FALSE(guideOf("101"));
    EXPECT_TRUE(guideOf("desktop"));
    client.tap("gongluebtn");
    EXPECT_TRUE(client.sees("http://127.0.0.1/guide"));
    client.tap("close");
    EXPECT_FALSE(client.sees("http://127.0.0.1/guide"));

    const auto middle = [this](const char* button) {
        Node* node = client.find(button);
        return node->toWorld(node->size().center());
    };
    const Point guide = middle("gongluebtn"), announcement = middle("gongGaoBtn");
    touchBegan(1, guide);
    touchBegan(2, announcement);
    touchEnded(1, guide);
    touchEnded(2, announcement);
    client.turn(0.4f);  // until he sees it
    client.tap("close");
    EXPECT_FALSE(client.sees("close")) << "two fingers open one window";
}

TEST_F(StartPage, AnnouncementAndLoginFormCloseInTurn)
{
    open();
    manager.setRootLayer(&client.stage());
    client.tap("gongGaoBtn");
    const auto closing = [](Node& n) { return n.name() == "close"; };
    const Node* button = findNode(&client.stage(), closing);
    const Point close = button->toWorld(button->size().center());
    manager.getTarnwickUIController()->setViewState(KWViewState::login);  // a login failed meanwhile
    client.turn(0.5f);
    client.tap(close);
    client.tap("close");
    client.turn(0.5f);
    EXPECT_FALSE(client.sees("close"));
}

}  // namespace
}  // namespace zav
