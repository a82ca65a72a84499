// Launch, absence and return; the web pages of the operator.
#include "Net/Socket.h"
#include "app/Application.h"
#include "core/app/DeviceInfo.h"
#include "core/data/GameData.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/FMLayerWebView.h"
#include "engine/io/Audio.h"
#include "login/account/AccountInfoProxy.h"
#include "login/pageAddresses.h"
#include "tests/TestClient.h"

namespace zav {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Phone : desktop::DesktopShell {
    bool online = true;
    bool isWifiEnabled() override { return online; }
    std::string deviceModel() override { return "青竹"; }
};

class App : public testing::Test {
protected:
    App()
    {
        for (const char* name : {"NOTE_GAME_SERVER_CLOSED", "back_to_index_page"})
            engine::observe(&listener_, name, [this, name] { heard_.push_back(name); });
        GameConfiguration::setChannelId([] { return std::string("desktop"); });
    }
    ~App() override
    {
        GameConfiguration::dispose();
        engine::files().setSearchPaths({});
    }
    // What the game heard when the player came back after that many seconds, and the phone's clock had been put right.
    std::vector<std::string> comeBackAfter(int seconds, int change = 0)
    {
        heard_.clear();
        app_.enterBackground();
        EXPECT_TRUE(engine::director().isPaused());
        engine::advanceClock(seconds);
        if (change != 0) engine::useManualClock(engine::wallSeconds() + change);
        app_.enterForeground();
        EXPECT_FALSE(engine::director().isPaused());
        return heard_;
    }

    TestClient client_;
    Phone phone_;
    Application app_;
    engine::Owner listener_;
    std::vector<std::string> heard_;
};

TEST_F(App, BeginsWithTheSettingsOfThePackage)
{
    engine::writeFile(client_.folder() + "/GameConfig.plist", "<plist><dict></dict></plist>");  // of a broken update
    app_.launch();
    EXPECT_EQ(GameConfiguration::getInstance()->getServerDomain(), "localhost:8300");
    EXPECT_FALSE(client_.logged("lack"));
}

TEST_F(App, LeavesTheGameServerAfterALongAbsence)
{
    app_.launch();
    EXPECT_THAT(comeBackAfter(481), IsEmpty());  // the first return may be the shell's own
    EXPECT_THAT(comeBackAfter(480), IsEmpty());
    EXPECT_THAT(comeBackAfter(481), ElementsAre("back_to_index_page"));
    EXPECT_THAT(comeBackAfter(481, -481), ElementsAre("back_to_index_page"));
    phone_.online = false;
    EXPECT_THAT(comeBackAfter(481), ElementsAre("back_to_index_page")) << "not later: he may be logging in again";
}

// A phone that saves power says so for a moment after every return.
TEST_F(App, GivesTheNetworkThreeSecondsToComeBack)
{
    app_.launch();
    phone_.online = false;
    EXPECT_THAT(comeBackAfter(1), IsEmpty());
    client_.turn(2);
    phone_.online = true;
    client_.turn(2);
    EXPECT_THAT(heard_, IsEmpty());
    phone_.online = false;
    EXPECT_THAT(comeBackAfter(1), IsEmpty());
    client_.turn(3.1f);
    EXPECT_THAT(heard_, ElementsAre("NOTE_GAME_SERVER_CLOSED"));
}

TEST_F(App, MusicThatWasSilentStaysSilentAfterAnAbsence)
{
    app_.launch();
    engine::audio().playMusic("Sound/town.m4a");
    comeBackAfter(1);
    EXPECT_TRUE(engine::audio().isMusicPlaying());
    engine::audio().pauseMusic();  // as on a map without music
    comeBackAfter(1);
    EXPECT_FALSE(engine::audio().isMusicPlaying());
    engine::audio().end();
}

TEST_F(App, ShowsWebPagesWhereTheirLayerLies)
{
    AccountInfoProxy::setAreaId("3");
    GameData::sharedGameData().player.id = "10001";
    const std::string host = "http://127.0.0.1:8300/pages/";
    EXPECT_EQ(getAnnouncementURL(), host + "announcement.html?realmid=3#p=11111");
    EXPECT_EQ(getFaqUrl(), host + "faq.html?realmid=3");
    EXPECT_EQ(getActivityURL(), host + "activity.html?realmid=3&playerid=10001&p=11111&s=84dc85f1f91ef072ec29219b4217d2ad");

    struct : Phone {
        void showWebView(int x, int y, int width, int height) override { place = {x, y, width, height}; }
        void removeWebView() override { place.clear(); }
        std::vector<int> place;
    } recorder;
    auto* page = client_.stage().add(engine::make<FMLayerWebView>(), {10, 10});
    page->setSize({300, 200});
    page->showWebView(getFaqUrl());
    EXPECT_THAT(recorder.place, ElementsAre(20, 220, 600, 400));
    engine::director().setFrameSize({960, 1280});  // the phone is unfolded
    client_.turn();
    EXPECT_THAT(recorder.place, ElementsAre(20, 540, 600, 400));
    page->removeSelf();
    EXPECT_THAT(recorder.place, IsEmpty());
}

}  // namespace
}  // namespace zav
